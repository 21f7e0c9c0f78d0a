// Puts the app's version and build number on `window` as text.
window.appVersionNumber = "3.5.39";
window.appBuildNumber = "1413";
