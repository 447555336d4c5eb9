// What src/title/menus/collectibles reads.
#include "title/title_data.h"

/// Name of an item's picture; the game keeps more in it.
typedef struct {
    u32 item;
    const char* name;
    u32 unused[2];
} PictureEntry;

TITLE_DATA(0x3CDDC, u32[11],
           {0x3CD02, 0x3CD02, 0x3CC45, 0x3CC45, 0x3CB88, 0x3CB88, 0x3CACA, 0x3CACA, 0x3CA0D, 0x3CA0D,
            0x3C951});                                                                // rating entries
TITLE_DATA(0x3E984, u32[4], {0x3E830, 0x3E87A, 0x3E830, 0x3E8C0});                    // notice button entries
TITLE_DATA(0x410CC, u32[6], {0x41043, 0x41058, 0x41061, 0x4107A, 0x410A5, 0x410BA});  // script presentation entries
TITLE_DATA(0x45190, u32[5], {0x439DB, 0x43D02, 0x44022, 0x44342, 0x44662});           // progress page entries
TITLE_DATA(0x457F4, u32[9],
           {0x4574D, 0x4576B, 0x4577F, 0x45784, 0x45789, 0x4578E, 0x45793, 0x45798,
            0x4579D});                                                             // inventory confirm entries
TITLE_DATA(0x45818, u8[17], {8, 4, 3, 1, 2, 6, 5, 0, 0, 0, 0, 0, 0, 0, 0, 0, 7});  // inventory confirm cases
TITLE_DATA(0x37FB4, u32[7], {0x37CA0, 0x37CB0, 0x37CC0, 0x37CD0, 0x37CE0, 0x37CF0, 0x37D00});  // presentation kinds

TITLE_DATA(0x211940, u32[6], {0, 1, 0, 1, 0, 1});     // grid entry names
TITLE_DATA(0x211D08, PictureEntry[8],
           {{.item = 1, .name = "ui\\knock.tga"},
            {.item = 2, .name = "ui\\light.tga"},
            {.item = 12, .name = "ui\\unlock.tga"},
            {.item = 8, .name = "ui\\bounce.tga"},
            {.item = 5, .name = "ui\\cut.tga"},
            {.item = 10, .name = "ui\\fire.tga"},
            {.item = 32, .name = "ui\\fly.tga"}});                          // item pictures
TITLE_DATA(0x2119C8, const char* [3], { "map.tga" });                       // map pictures: one, and the end
TITLE_DATA(0x211B20, const char* [7], { 0, [1 ... 6] = "card back.tga" });  // finished entry picture names
TITLE_DATA(0x211B3C, const char* [7], { 0, [1 ... 6] = "card back.tga" });  // tracked entry picture names
TITLE_DATA(0x211B58, const char* [101], { [0 ... 100] = "hud\\card" });     // card picture names
TITLE_DATA(0x211CEC, u32[6], {1, 2, 12, 8, 5, 10});                         // spell book spells
TITLE_DATA(0x211DF8, s32[64],
           {0,  1,  2,  3,  4,  5,  6,  7,  8,  9,  10, 11, 12, 13, 14, 15, 16, 17, 18, 19, 20, 21,
            22, 23, 24, 25, 26, 27, 28, 29, 30, 31, 32, 33, 34, 35, 36, 37, 38, 39, 40, 41, -1, -1,
            -1, -1, -1, -1, -1, -1, -1, -1, -1, -1, -1, -1, -1, -1, -1, -1, -1, -1, -1, -1});  // task book tasks
TITLE_DATA(0x3308E4, f32[3], {-2688, 2688, -3003});  // where the harbour lies on its map: left, right, offset z
