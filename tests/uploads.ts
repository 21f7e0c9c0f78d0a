import { vi } from "vitest";

/** Answers each upload with the status for what it belongs to, or never; gives a line for each, with the session's id. */
export function stubUploads(statusFor: (id: string) => number | "never" | undefined): string[] {
  const sent: string[] = [];
  class FakeRequest {
    status = 0;
    responseText = "";
    onloadend = () => {};
    upload = {};
    private session = "";
    open(_method: string, address: string) {
      this.session = address.split("=")[1];
    }
    send(form: FormData) {
      const [[part, file]] = [...form.entries()] as [string, File][];
      sent.push(`${part} ${file.name} ${this.session}`);
      const status = statusFor(part.split("/")[1]) ?? 0;
      if (status === "never") return;
      this.status = status;
      setTimeout(() => this.onloadend(), 10);
    }
    abort() {
      this.onloadend();
    }
  }
  vi.stubGlobal("XMLHttpRequest", FakeRequest);
  return sent;
}
