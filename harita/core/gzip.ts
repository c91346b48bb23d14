// Only this function is loaded, not the whole package.
export { gzipSync } from "fflate";
