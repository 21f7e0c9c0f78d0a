import Brevalis from "bv-components/map/layer/Brevalis";

/** The tiles that this server draws. */
export const ground = <Brevalis url={`${location.origin}/wmts`} appkey="key" apptoken="token" useCrossOrigin={false} />;
