#!/usr/bin/env bash
# Installs the Debian packages that are missing and builds a preset: ./build.sh [PRESET] [TARGET...]
# The presets are release, debug, asan, tsan and clang (CMakePresets.json).
set -euo pipefail
cd "$(dirname "$0")"
preset=${1:-release}
[ $# -gt 0 ] && shift

.ci/install

# A folder that was set up by older presets, or before the project was moved or copied, is set up anew.
home=$(sed -n 's/^CMAKE_HOME_DIRECTORY:INTERNAL=//p' "build/$preset/CMakeCache.txt" 2>/dev/null || true)
if ! [ "$home" -ef . ] || ! cmp -s CMakePresets.json "build/$preset/CMakePresets.json"; then
    rm -f "build/$preset/CMakePresets.json"  # so that it is tried again when it fails
    cmake --fresh --preset "$preset"
    cp CMakePresets.json "build/$preset/"
fi
# ccache compiles nothing where it can't write: in a read-only home, or once sudo has left folders of root's there.
cache=$(ccache --get-config cache_dir 2>/dev/null || true)
if [ "$cache" ] && ! { mkdir -p "$cache" && [ -z "$(find "$cache/" -maxdepth 2 -type d ! -writable)" ]; } 2>/dev/null; then
    echo "$cache can't be written: compiling without a cache" >&2
    export CCACHE_DISABLE=1
fi
# A machine that is busy already gets no more work on top.
cmake --build --preset "$preset" ${*:+--target "$@"} -- -l "$(($(nproc) * 3 / 2))"
