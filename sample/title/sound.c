// What src/title/sound reads.
#include "sound.h"
#include "title/title_data.h"

TITLE_DATA(0x20F040, f64, 10.0);              // volume curve base
TITLE_DATA(0x20F418, f32, 188.0);             // lowest frequency
TITLE_DATA(0x20F41C, f32, 191983.0);          // highest frequency
TITLE_DATA(0x21AD88, const char* [13], {[1] = "stone", [2] = "wood"});  // step surface names
TITLE_DATA(0x21C68C, u32, 0);                 // sound effect parameters

#define MIX_BINS(count, ...)      \
    {                             \
        count, (const MixBin[]) { \
            __VA_ARGS__           \
        }                         \
    }

TITLE_DATA(0x21CC10, MixBins, MIX_BINS(2, {0, 0}, {1, 0}));  // usual speakers
TITLE_DATA(0x21CC20, MixBins, MIX_BINS(2, {4, 0}, {5, 0}));  // alternate speakers
TITLE_DATA(0x21CC30, MixBins, MIX_BINS(2, {4, 0}, {5, 0}));  // alternate speakers while playing
