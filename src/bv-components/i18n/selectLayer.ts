/** Distances on a map; a no-break space keeps the number and its unit together. */
const distances = {
  language: "en",
  "dist.km": "{value}\u00a0km",
  "dist.m": "{value}\u00a0m",
  "dist.ft": "{value}\u00a0ft",
  "dist.mi": "{value}\u00a0mi",
};

export default distances;
