// What src/title/text reads.
#include "title/title_data.h"

TITLE_DATA(0x211F28, const char* [12], {
    "A]]", "B]]", "X]]", "Y]]", "WHITE]]", "BLACK]]", "LEFT]]", "RIGHT]]", "UP]]", "DOWN]]", "START]]", "BACK]]"
});  // button icon tokens

typedef struct {
    const char* name;
    u16 width, height;
} ButtonIcon;
#define BUTTON_ICONS                                                                                      \
    {                                                                                                     \
        {"a", 24, 24}, {"b", 24, 24}, {"x", 24, 24}, {"y", 24, 24}, {"white", 24, 24}, {"black", 24, 24}, \
            {"left", 24, 24}, {"right", 24, 24}, {"up", 24, 24}, {"down", 24, 24}, {"start", 48, 24}, {   \
            "back", 48, 24                                                                                \
        }                                                                                                 \
    }
TITLE_DATA(0x211F58, ButtonIcon[12], BUTTON_ICONS);  // button icon pictures base
TITLE_DATA(0x211FB8, ButtonIcon[12], BUTTON_ICONS);  // button icon pictures second
TITLE_DATA(0x212018, ButtonIcon[12], BUTTON_ICONS);  // button icon pictures third

TITLE_DATA(0x211588, const char* [17], {
    "english", "german", "english", "english", "french", "english", "english", "english", "english", "english",
        "english", "english", "english", "english", "english", "english", "english"
});  // language names

// How texts are drawn until somebody sets it.
TITLE_DATA(0x31CDE8, f32[5], {1, 1, 1, 640, 480});  // text scale x, text scale y, text line spacing, text window size
TITLE_DATA(0x31CDFC, u8, 1);                        // text wraps
