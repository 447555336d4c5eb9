// What the classes of effects in src/title/effects read.
#include "title/title_data.h"

// The names by which levels create effects, and the functions that do it
typedef struct {
    // The whole name identifies an effect, so a change here must be matched wherever a level asks
    // for it.
    const char* name;
    // create holds a function's address as a plain number. The tables below set only name and
    // create, so unknown_8 and next start as zero.
    u32 create, unknown_8, next;
} EffectName;
// Phases 0 and 3 share a branch that begins two bytes before this table, and phases 1 and 2 share
// another; only phase 4 has one to itself.
TITLE_DATA(0x10CFF0, u32[5], {0x10CFEE, 0x10CF86, 0x10CF86, 0x10CFEE, 0x10CFB4});  // vent phase entries
TITLE_DATA(0x119650, u32[4], {0x119569, 0x1195B0, 0x1195E4, 0x11961A});            // fire command entries
// State 0 leads to a branch three bytes before the table. The others are not in address order:
// state 2 has the highest of the four, 0x119826, so the entries must not be sorted.
TITLE_DATA(0x119904, u32[5], {0x119901, 0x1196EB, 0x119826, 0x119729, 0x1197B7});  // fire state entries
// Indexed by blend mode, not by address: mode 2 leads to 0x13D7B3, which lies between the branches
// of modes 0 and 1.
TITLE_DATA(0x13D87C, u32[5], {0x13D7AB, 0x13D7C3, 0x13D7B3, 0x13D7CF, 0x13D7DB});  // factors of the blend modes
// Maps each name to the function that creates the effect. No empty entry closes the table, so a
// search has to stop after 106. It is sorted neither by name nor strictly by address ("green
// ribbons" at 0x122AD0 stands before "green rings" at 0x117A10), which rules out a binary search.
// Names must be compared in full: "clouds 1" also begins "clouds 10" to "clouds 14", and "coloured
// shells" begins the entry just before it. Variants such as the three climbing columns each have
// their own function, so the name alone settles colour or kind.
TITLE_DATA(0x21B118, EffectName[106], {
    {.name = "stroke burst", .create = 0xFD9D0},
    {.name = "beam flash", .create = 0xFE070},
    {.name = "jagged bolt", .create = 0xFE9B0},
    {.name = "unlock spell glow", .create = 0xFF980},
    {.name = "yellow spark ring", .create = 0x100280},
    {.name = "falling spark ring", .create = 0x101910},
    {.name = "facing picture", .create = 0x101DF0},
    {.name = "pulsing wedges", .create = 0x1026C0},
    {.name = "swelling sprites", .create = 0x102EC0},
    {.name = "fire spell ball", .create = 0x103AF0},
    {.name = "rayed trough", .create = 0x103BB0},
    {.name = "sprouting rings", .create = 0x104920},
    {.name = "tumbling boxes", .create = 0x106190},
    {.name = "ribbon trail", .create = 0x106720},
    {.name = "coloured shells with sprites", .create = 0x106FE0},
    {.name = "coloured shells", .create = 0x107000},
    {.name = "board light", .create = 0x107C20},
    {.name = "grey spray", .create = 0x108C80},
    {.name = "red climbing column", .create = 0x109030},
    {.name = "green climbing column", .create = 0x109050},
    {.name = "blue climbing column", .create = 0x109070},
    {.name = "cutting spell star", .create = 0x109BF0},
    {.name = "growing streak", .create = 0x10A9E0},
    {.name = "spinning bands", .create = 0x10B960},
    {.name = "fading trail", .create = 0x10C4C0},
    {.name = "particle vent", .create = 0x10D150},
    {.name = "circling pieces", .create = 0x10E290},
    {.name = "empty", .create = 0x10E5F0},
    {.name = "coloured particles", .create = 0x10EBE0},
    {.name = "other coloured particles", .create = 0x10EC00},
    {.name = "turning squares", .create = 0x10F2F0},
    {.name = "particle ball", .create = 0x110050},
    {.name = "swelling shells", .create = 0x1102B0},
    {.name = "other swelling shells", .create = 0x1102D0},
    {.name = "knock-back spell charge", .create = 0x1110F0},
    {.name = "quake ring", .create = 0x1125F0},
    {.name = "circling swarm", .create = 0x1134E0},
    {.name = "clouds 1", .create = 0x115960},
    {.name = "clouds 2", .create = 0x1159C0},
    {.name = "clouds 3", .create = 0x115A20},
    {.name = "clouds 4", .create = 0x115A80},
    {.name = "clouds 5", .create = 0x115AE0},
    {.name = "clouds 6", .create = 0x115B50},
    {.name = "clouds 7", .create = 0x115BB0},
    {.name = "clouds 8", .create = 0x115C10},
    {.name = "clouds 9", .create = 0x115C70},
    {.name = "clouds 10", .create = 0x115CD0},
    {.name = "clouds 11", .create = 0x115D30},
    {.name = "clouds 12", .create = 0x115D90},
    {.name = "clouds 13", .create = 0x115E00},
    {.name = "clouds 14", .create = 0x115E60},
    {.name = "darkening ribbons", .create = 0x1163C0},
    {.name = "growing glow", .create = 0x116CF0},
    {.name = "flickering square", .create = 0x117020},
    {.name = "blue ribbons", .create = 0x1176C0},
    {.name = "green ribbons", .create = 0x122AD0},
    {.name = "green rings", .create = 0x117A10},
    {.name = "knock-back spell cloud", .create = 0x118990},
    {.name = "falling back sprites", .create = 0x118B10},
    {.name = "lobbed bolt source", .create = 0x118F80},
    {.name = "white square", .create = 0x119110},
    {.name = "fire spell charge", .create = 0x119C50},
    {.name = "falling column", .create = 0x11AF60},
    {.name = "shrinking glow", .create = 0x11B300},
    {.name = "light curtains", .create = 0x11BA60},
    {.name = "sinking petals", .create = 0x11CE00},
    {.name = "widening petals", .create = 0x11D3D0},
    {.name = "grey puff", .create = 0x11DA50},
    {.name = "light strands", .create = 0x11DF30},
    {.name = "reaching bolts", .create = 0x11F160},
    {.name = "spark glow", .create = 0x11FA90},
    {.name = "light spell glow", .create = 0x120840},
    {.name = "grey shower", .create = 0x121A60},
    {.name = "white rings", .create = 0x122870},
    {.name = "projectile source", .create = 0x122B30},
    {.name = "light domes", .create = 0x122D60},
    {.name = "wide rising ring", .create = 0x1238D0},
    {.name = "flying rays", .create = 0x123D70},
    {.name = "light walls", .create = 0x1245B0},
    {.name = "spreading sprites", .create = 0x1250E0},
    {.name = "bobbing sprites", .create = 0x125750},
    {.name = "sparkle ball", .create = 0x126290},
    {.name = "hoop ribbons", .create = 0x1266B0},
    {.name = "light beams", .create = 0x127D80},
    {.name = "banded ring", .create = 0x128DD0},
    {.name = "rayed flare", .create = 0x129C20},
    {.name = "streaming glow", .create = 0x12A670},
    {.name = "spell glow", .create = 0x12B1C0},
    {.name = "darkening ring", .create = 0x12BC40},
    {.name = "spell cloud", .create = 0x12CC10},
    {.name = "warm rising ring", .create = 0x12CDC0},
    {.name = "wobbling ribbon", .create = 0x12D350},
    {.name = "two-colour glow", .create = 0x12E530},
    {.name = "green ring light", .create = 0x12EC70},
    {.name = "ring-seeking bolts", .create = 0x130100},
    {.name = "wide spray", .create = 0x130CA0},
    {.name = "wavering band", .create = 0x1312B0},
    {.name = "coloured light spell glow", .create = 0x133CA0},
    {.name = "upright bands", .create = 0x133E60},
    {.name = "rising smoke", .create = 0x1347E0},
    {.name = "room colour", .create = 0x134F30},
    {.name = "arc whirl", .create = 0x135350},
    {.name = "ground flash", .create = 0x135E60},
    {.name = "flickering glow", .create = 0x136C60},
    {.name = "violet ray burst", .create = 0x137580},
    {.name = "blue ray burst", .create = 0x137E40},
});

TITLE_DATA(0x20C084, char[], "00");                                 // sprite picture suffix
TITLE_DATA(0x20C2FC, char[], "ribbon.tga");                         // ribbon texture name
// Half of 255, so this colour is on the scale of 0 to 255.
TITLE_DATA(0x20C710, f32, 127.5);                                   // warm sprite blue
// The nodes run from 11 down to 3 as the addresses rise. They are separate strings at uneven
// distances, 8 bytes from n10 to n9 but 12 from n9 to n8, so a node number can't be turned into an
// address by a fixed step.
TITLE_DATA(0x20C77C, char[], "n11");                                // glow node 11
TITLE_DATA(0x20C784, char[], "n10");                                // glow node 10
TITLE_DATA(0x20C78C, char[], "n9");                                 // glow node 9
TITLE_DATA(0x20C798, char[], "n8");                                 // glow node 8
TITLE_DATA(0x20C7A4, char[], "n7");                                 // glow node 7
TITLE_DATA(0x20C7B0, char[], "n6");                                 // glow node 6
TITLE_DATA(0x20C7B8, char[], "n5");                                 // glow node 5
TITLE_DATA(0x20C7C0, char[], "n4");                                 // glow node 4
TITLE_DATA(0x20C7C8, char[], "n3");                                 // glow node 3
// The mirrored nodes pair with the ones above by number, m11 with n11 down to m3 with n3, so a
// node added to or taken from one side needs its partner changed too.
TITLE_DATA(0x20C7D0, char[], "m11");                                // mirrored glow node 11
TITLE_DATA(0x20C7D8, char[], "m10");                                // mirrored glow node 10
TITLE_DATA(0x20C7E0, char[], "m9");                                 // mirrored glow node 9
TITLE_DATA(0x20C7E8, char[], "m8");                                 // mirrored glow node 8
TITLE_DATA(0x20C7F4, char[], "m7");                                 // mirrored glow node 7
TITLE_DATA(0x20C800, char[], "m6");                                 // mirrored glow node 6
TITLE_DATA(0x20C80C, char[], "m5");                                 // mirrored glow node 5
TITLE_DATA(0x20C818, char[], "m4");                                 // mirrored glow node 4
TITLE_DATA(0x20C824, char[], "m3");                                 // mirrored glow node 3
// A second, separate table in the same layout. Neither name stands in the table of 106, so a
// search there finds neither of these.
TITLE_DATA(0x21ADD0, EffectName[2], {{.name = "points", .create = 0xF8720}, {.name = "sprites", .create = 0xF9C60}});
// The corners go in rows, not round the edge: points 0, 1, 2 and points 1, 2, 3 form two triangles
// that fill the unit square, as a triangle strip needs. Joined as an outline in this order, the
// square would cross itself.
TITLE_DATA(0x21AF1C, f32[4][2], {{0, 1}, {1, 1}, {0, 0}, {1, 0}});  // flicker corners
TITLE_DATA(0x21AF3C, u32, 1);                                       // sprite picture set
// In the same strip order as the flicker corners, though a table of its own, so changing one
// leaves the other alone.
TITLE_DATA(0x21AF40, f32[4][2], {{0, 1}, {1, 1}, {0, 0}, {1, 0}});  // sprite corners
// Measured from the centre: with the half height of 54 below, the whole sprite is 72 by 108, or 2
// to 3. Scale both together to keep that shape.
TITLE_DATA(0x21AF60, f32, 36.0);                                    // sprite half width
TITLE_DATA(0x21AF64, f32, 54.0);                                    // sprite half height
TITLE_DATA(0x21AF68, f32, 1.0);                                     // sprite phase rate
// The trough's offset is (0, -20, 5), but its parts are not stored as a vector: z comes before y,
// and x lies far away at 0x353724. Each has to be read by its own address.
TITLE_DATA(0x21AF70, f32, 5.0);                                     // trough offset z
TITLE_DATA(0x21AF74, f32, -20.0);                                   // trough offset y
// Four points as x, y, z. The path starts at the origin and climbs throughout, y going 0, 40, 90,
// 130, while x swings out to 60 and ends at -50.
TITLE_DATA(0x21AF78, f32[4][3], {{0, 0, 0}, {60, 40, 20}, {20, 90, -40}, {-50, 130, 0}});  // streak key points
// These parts run from 0 to 1, unlike the curtain, strand and ribbon colours, which run to 255.
// The first would be 255, 153, 51 on that scale, so colours can't be copied between the tables
// unscaled.
TITLE_DATA(0x21AFAC, f32[2][3], {{1, 0.6, 0.2}, {1, 0.9, 0.5}});                           // particle kind 6 colours
TITLE_DATA(0x21AFC4, f32[4][2], {{0, 1}, {1, 1}, {0, 0}, {1, 0}});                         // flickering square corners
// Blue is 255 in both colours; they differ only in red and green.
TITLE_DATA(0x21AFE4, f32[2][3], {{60, 90, 255}, {170, 200, 255}});                         // curtain colours
TITLE_DATA(0x21AFFC, f32[2][3], {{60, 255, 90}, {200, 255, 120}});                         // strand colours
// The sizes follow no order, the largest, 11, being entry 3, so code that needs the largest can't
// take the last.
TITLE_DATA(0x21B014, f32[5], {5, 9, 7, 11, 8});                                            // ring sizes
// The six rows read as three pairs, blue, red and green, each a deep shade followed by a paler
// one. Pair p is rows 2p and 2p + 1, so pair 1 is rows 2 and 3; a row put in between would shift
// all later pairs.
TITLE_DATA(
    0x21B028, f32[6][3],
    {{12, 90, 255}, {120, 200, 255}, {255, 60, 60}, {255, 170, 90}, {90, 255, 60}, {220, 255, 120}});  // ribbon colours
// White, red, green, blue and yellow, on a scale of 0 to 1; the fourth part is 0 in all five.
TITLE_DATA(0x21B070, f32[5][4],
           {{1, 1, 1, 0}, {1, 0, 0, 0}, {0, 1, 0, 0}, {0, 0, 1, 0}, {1, 1, 0, 0}});  // light presets
// The x part of the trough's offset, whose y and z stand together near 0x21AF70.
TITLE_DATA(0x353724, f32, 0.0);                                                      // trough offset x
