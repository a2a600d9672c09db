#!/bin/sh
# Runs npm scripts at the same time, and shows what each of them said once all are done.
words=$(mktemp -d)
trap 'rm -rf "$words"' EXIT
trap 'kill 0' INT TERM

for script in "$@"; do
  (npm run --silent "$script" >"$words/$script" 2>&1 || touch "$words/$script.failed") &
done
wait

result=0
for script in "$@"; do
  if [ -e "$words/$script.failed" ]; then
    result=1
    echo "✗ $script"
    cat "$words/$script"
  else
    echo "✓ $script"
  fi
done
exit $result
