// What src/title/effects/particles reads.
#include "title/title_data.h"

// Lists the words that describe emitters and particle types, with the panel's names and values. A
// word's position is its index, whatever number it contains: "parameter3" is 6, "parameter1" 9.
TITLE_DATA(0x31CE60, const char* [22], {
    "note", "texture", "name", "count", "speed", "turned", "parameter3", "growth", "fading", "parameter1", "emission",
        "spin", "behaviour", "choice1", "choice2", "choice3", "switch1", "switch2", "preset1", "preset2", "switch3",
        "parameter5"
});  // emitter keywords
TITLE_DATA(0x31CEB8, const char* [12],
           { "c0", "c1", "c2", "c3", "c4", "c5", "c6", "c7", "c8", "c9", "c10", "c11" });  // panel choice names
TITLE_DATA(0x31CF0C, const char* [5], { "p0", "p1", "p2", "p3", "p4" });                   // panel preset names
TITLE_DATA(0x31CF20, u32[5], {0, 1, 2, 3, 4});                                             // panel preset values
// After "name", five plurals are followed by their singulars in the same order, so singular =
// plural + 5: "colours" is 3, "colour" 8.
TITLE_DATA(0x31CF38, const char* [11], {
    "name", "offsets", "velocities", "colours", "sizes", "rectangles", "offset", "velocity", "colour", "size",
        "rectangle"
});  // particle type keywords
