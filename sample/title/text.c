// What src/title/text reads.
#include "title/title_data.h"

TITLE_DATA(0x2037D4, char[], "buttons\\%s");  // button icon file format
TITLE_DATA(0x20F488, char[], "%s.fnt");       // font glyph format
TITLE_DATA(0x20F490, char[], "%s.tga");       // font texture format
TITLE_DATA(0x211F28, const char* [12], {
    "A", "B", "X", "Y", "WHITE", "BLACK", "LEFT", "RIGHT", "UP", "DOWN", "START", "BACK"
});  // button icon tokens
TITLE_DATA(0x211588, const char* [17], {
    "english", "german",  "english", "english", "french",  "english", "english", "english", "english",
    "english", "english", "english", "english", "english", "english", "english", "english"
});  // language names

// How texts are drawn until somebody sets it.
TITLE_DATA(0x31CDE8, f32[5], {1, 1, 1, 640, 480});  // text scale x, text scale y, text line spacing, text window size
TITLE_DATA(0x31CDFC, u8, 1);                        // text wraps
