import { isAndroid, isApple, isPhone, openOutside, phoneBridge } from "phone/phone";
import type { PopupHandle } from "requests/calling-screen";
import { toWebAddress } from "../components/documents";

interface Device {
  isAndroid: boolean;
  /** Whether the page runs in the phone's shell. */
  hasShell: boolean;
}

interface Chat {
  link(target: string, device: Device): string;
  /** Where a browser without the shell goes when the application is missing; the link itself when not given. */
  fallback?: string;
  playStore: string;
  appStore: string;
  /** Android starts the application as late as an iPhone does. */
  startsLate?: boolean;
}

const teamsMeeting = "https://teams.microsoft.com/l/meeting";

/** Without a number or an address an application opens as such, and the worker chooses in it whom to reach. */
export const chats = {
  skype: {
    link: (address) => (address ? `skype:${address}?call` : "skype:"),
    playStore: "com.skype.raider",
    appStore: "us/app/skype-for-iphone/id304878510",
    startsLate: true,
  },
  whatsapp: {
    link: (number) => `https://wa.me/${number}`,
    fallback: "whatsapp:",
    playStore: "com.whatsapp",
    appStore: "app/whatsapp-messenger/id310633997",
  },
  hangouts: {
    link: (_, { isAndroid, hasShell }) => `https://hangouts.google.com/${isAndroid || hasShell ? "chat/person/" : ""}`,
    playStore: "com.google.android.talk",
    appStore: "app/hangouts/id643496868",
  },
  teams: {
    link: (address) => (address ? `https://teams.microsoft.com/l/chat/0/0?users=<${address}>` : teamsMeeting),
    fallback: teamsMeeting,
    playStore: "com.microsoft.teams",
    appStore: "app/microsoft-teams/id1113153706",
  },
} satisfies Record<string, Chat>;

/** A number or an address adds nothing to the link that it stands in. */
const asTarget = (text: string) => text.replace(/[?&#%]/g, encodeURIComponent);

/** The way to an application: its link, and where to go when the page still runs some milliseconds after it. */
export function planChat(name: keyof typeof chats, target: string, device: Device) {
  const chat: Chat = chats[name];
  const link = chat.link(asTarget(target), device);
  const store = device.isAndroid
    ? `https://play.google.com/store/apps/details?id=${chat.playStore}`
    : `https://apps.apple.com/${chat.appStore}`;
  const isQuick = device.isAndroid && !chat.startsLate;
  return {
    link,
    otherwise: device.hasShell ? store : (chat.fallback ?? link),
    delay: isQuick ? 10 : 25,
    limit: isQuick ? 100 : 200,
  };
}

/** Leaves to a web address through the system's browser, and to any other by the web view, which asks the phone. */
function follow(address: string) {
  const webAddress = toWebAddress(address);
  if (address.startsWith("https:") && webAddress) openOutside(webAddress);
  else window.location.href = address;
}

/** Hands a number or an address to an application of the phone, or opens the notice that only a phone can do that. */
export type Launcher = (event: { preventDefault(): void }, target: string, notice?: PopupHandle | null) => void;

const phoneLauncher =
  (scheme: string): Launcher =>
  (event, target, notice) => {
    event.preventDefault();
    if (isPhone()) follow(`${scheme}:${asTarget(target)}`);
    else notice?.open();
  };

const chatLauncher =
  (name: keyof typeof chats): Launcher =>
  (event, target, notice) => {
    event.preventDefault();
    if (!isAndroid() && !isApple()) {
      notice?.open();
      return;
    }
    const plan = planChat(name, target, { isAndroid: isAndroid(), hasShell: Boolean(phoneBridge()) });
    const start = Date.now();
    setTimeout(() => {
      // A page that was paused meanwhile gave way to the application.
      if (Date.now() - start <= plan.limit) follow(plan.otherwise);
    }, plan.delay);
    follow(plan.link);
  };

export const callContact = phoneLauncher("tel");
export const smsContact = phoneLauncher("sms");
export const mailToContact = phoneLauncher("mailto");
export const skypeContact = chatLauncher("skype");
export const whatsappContact = chatLauncher("whatsapp");
export const hangoutsContact = chatLauncher("hangouts");
export const MTContact = chatLauncher("teams");
