// What src/title/sound reads.
#include "sound.h"
#include "title/title_data.h"

TITLE_DATA(0x1FB0FC, char[], "nor");          // speech folder 8
TITLE_DATA(0x1FB104, char[], "dan");          // speech folder 7
TITLE_DATA(0x1FB10C, char[], "nld");          // speech folder 6
TITLE_DATA(0x1FB114, char[], "esp");          // speech folder 5
TITLE_DATA(0x1FB11C, char[], "ita");          // speech folder 4
TITLE_DATA(0x1FB124, char[], "deu");          // speech folder 3
TITLE_DATA(0x1FC0A0, char[], "point place");  // point position property
TITLE_DATA(0x1FCCD4, char[], "fin");          // speech folder 10
TITLE_DATA(0x1FCCEC, char[], "sve");          // speech folder 9
TITLE_DATA(0x1FCD04, char[], "fra");          // speech folder 2
TITLE_DATA(0x1FCF5C, char[], "music\\");      // music stream folder
TITLE_DATA(0x1FCF64, char[], "musicfxs\\");   // music sample folder
TITLE_DATA(0x203740, char[], "face");         // face frame name
TITLE_DATA(0x203748, char[], ".disc");        // speech disc ending
TITLE_DATA(0x203750, char[], ".snd");         // speech sound ending
TITLE_DATA(0x203758, char[], "speech\\");     // speech folder
TITLE_DATA(0x203768, char[], "lan1");         // speech language 1 name
TITLE_DATA(0x203774, char[], "lan2");         // speech language 2 name
TITLE_DATA(0x203780, char[], "lan3");         // speech language 3 name
TITLE_DATA(0x20378C, char[], "lan4");         // speech language 4 name
TITLE_DATA(0x203794, char[], "lan5");         // speech language 5 name
TITLE_DATA(0x2037A0, char[], "lan6");         // speech language 6 name
TITLE_DATA(0x2037AC, char[], "lan7");         // speech language 7 name
TITLE_DATA(0x2037B4, char[], "lan8");         // speech language 8 name
TITLE_DATA(0x2037BC, char[], "lan9");         // speech language 9 name
TITLE_DATA(0x2037C8, char[], "lan10");        // speech language 10 name
TITLE_DATA(0x2037F4, char[], "speech");       // speech emitter name
TITLE_DATA(0x209FB0, char[], "%s %d.wvc");    // step file format
TITLE_DATA(0x209FBC, char[], "%s %d.wav");    // step sound format
TITLE_DATA(0x209FC8, char[], "sounds\\");     // sound folder
TITLE_DATA(0x20E2A8, char[], "%s%s\\");       // speech folder format
TITLE_DATA(0x20E2B8, char[], "eng");          // speech folder 1
TITLE_DATA(0x20E2C0, char[], "talk");         // speech name begin
TITLE_DATA(0x20E2C8, char[], "sound");        // object sound name
TITLE_DATA(0x20E2D0, char[], "count");        // variant count property
TITLE_DATA(0x20E2D8, char[], "file");         // sound file property
TITLE_DATA(0x20E2E4, char[], "near");         // minimum distance property
TITLE_DATA(0x20E2F4, char[], "far");          // maximum distance property
TITLE_DATA(0x20E304, char[], "volume");       // volume property
TITLE_DATA(0x20E30C, char[], "echo");         // alternate speakers property
TITLE_DATA(0x20F040, f64, 10.0);              // volume curve base
TITLE_DATA(0x20F1E4, f32, 0.0);               // sound rolloff curve
TITLE_DATA(0x20F3F4, f32, 0.3183099);         // half turn inverse
TITLE_DATA(0x20F3F8, f32, 0.0009765625);      // sound curve step
TITLE_DATA(0x20F3FC, char[], "effects.bin");  // sound effects file
TITLE_DATA(0x20F410, f32, 3.5);               // volume curve exponent
TITLE_DATA(0x20F414, f32, -10000.0);          // silent volume
TITLE_DATA(0x20F418, f32, 188.0);             // lowest frequency
TITLE_DATA(0x20F41C, f32, 191983.0);          // highest frequency
TITLE_DATA(0x20F420, f32, 1 / 340.0f);        // speed of sound inverse
TITLE_DATA(0x20F42C, char[], ".wav");         // stream ending
TITLE_DATA(0x20FDD8, char[], "wavc");         // compiled sound extension
TITLE_DATA(0x20FDE0, char[], "wav");          // sound extension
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
