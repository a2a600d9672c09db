#!/bin/sh
# Browser tests need Chromium. Where it is missing and may be installed (root on Debian), it is.
[ -n "$CHROMIUM_PATH" ] && exit 0
for name in chromium chromium-browser google-chrome google-chrome-stable; do
  command -v "$name" >/dev/null 2>&1 && exit 0
done
if [ "$(id -u)" = 0 ] && command -v apt-get >/dev/null 2>&1; then
  apt-get update -qq && apt-get install -y -qq chromium fonts-liberation >/dev/null && exit 0
fi
echo "Tests need Chromium: install it, or name its program in CHROMIUM_PATH." >&2
exit 1
