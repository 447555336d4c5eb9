// What the classes of effects in src/title/effects read.
#include "title/title_data.h"

// The names by which levels create effects, and the functions that do it
typedef struct {
    const char* name;
    u32 create, unknown_8, next;
} EffectName;
TITLE_DATA(0x10CFF0, u32[5], {0x10CFEE, 0x10CF86, 0x10CF86, 0x10CFEE, 0x10CFB4});  // vent phase entries
TITLE_DATA(0x119650, u32[4], {0x119569, 0x1195B0, 0x1195E4, 0x11961A});            // fire command entries
TITLE_DATA(0x119904, u32[5], {0x119901, 0x1196EB, 0x119826, 0x119729, 0x1197B7});  // fire state entries
TITLE_DATA(0x13D87C, u32[5], {0x13D7AB, 0x13D7C3, 0x13D7B3, 0x13D7CF, 0x13D7DB});  // factors of the blend modes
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

TITLE_DATA(0x1FB5E4, f32, 18.0);                                    // large band least radius
TITLE_DATA(0x2045A4, f32, 1000000000.0);                            // farthest distance squared
TITLE_DATA(0x204614, f32, 75.0);                                    // column dim colour
TITLE_DATA(0x205B6C, f32, -75.0);                                   // light wall bottom
TITLE_DATA(0x2060AC, f32, 45.0);                                    // band radius spread
TITLE_DATA(0x2060B4, f32, 0.65);                                    // curtain radius share
TITLE_DATA(0x2061B0, f32, -40.0);                                   // falling column bottom
TITLE_DATA(0x20621C, char[], "r12");                                // launcher room 4 name
TITLE_DATA(0x206298, f32, -30.0);                                   // first ribbon offset
TITLE_DATA(0x207434, f32, 150.0);                                   // flash width
TITLE_DATA(0x207C34, f32, 80.0);                                    // second light wall radius
TITLE_DATA(0x20A058, f32, 0.12);                                    // particle red
TITLE_DATA(0x20A82C, char[], "motes");                              // mote effect class
TITLE_DATA(0x20AF08, f32, 0.02);                                    // band texture rate
TITLE_DATA(0x20AF24, char[], "child");                              // child effect name
TITLE_DATA(0x20AF2C, f32, 20.0);                                    // spark ring radius
TITLE_DATA(0x20BF88, char[], "fountain");                           // fountain name
TITLE_DATA(0x20BF94, char[], "puff.tga");                           // puff texture name
TITLE_DATA(0x20BFB0, char[], "flicker.tga");                        // flicker texture name
TITLE_DATA(0x20BFD0, char[], " sound");                             // launcher sound suffix
TITLE_DATA(0x20BFD8, char[], " target 1");                          // launcher target 1 suffix
TITLE_DATA(0x20BFE4, char[], " target 2");                          // launcher target 2 suffix
TITLE_DATA(0x20BFF0, char[], " target 3");                          // launcher target 3 suffix
TITLE_DATA(0x20BFFC, char[], "r17");                                // launcher room 9 name
TITLE_DATA(0x20C000, char[], "r16");                                // launcher room 8 name
TITLE_DATA(0x20C004, char[], "r15");                                // launcher room 7 name
TITLE_DATA(0x20C008, char[], "r14");                                // launcher room 6 name
TITLE_DATA(0x20C00C, char[], "r13");                                // launcher room 5 name
TITLE_DATA(0x20C010, char[], "r11");                                // launcher room 3 name
TITLE_DATA(0x20C014, char[], "r10");                                // launcher room 2 name
TITLE_DATA(0x20C018, char[], "mote.tga");                           // mote texture name
TITLE_DATA(0x20C030, char[], "drift.tga");                          // drifting sprite texture name
TITLE_DATA(0x20C048, f32, 0.00125);                                 // drifting sprite box scale
TITLE_DATA(0x20C04C, char[], "%s%s");                               // shared effect format
TITLE_DATA(0x20C054, char[], " shared");                            // shared effect suffix
TITLE_DATA(0x20C060, f32, 4000.0);                                  // falling sprite box half width
TITLE_DATA(0x20C064, f32, 8000.0);                                  // falling sprite box width
TITLE_DATA(0x20C068, char[], "special volume");                     // listed volume prefix
TITLE_DATA(0x20C078, char[], "lit");                                // sprite light name
TITLE_DATA(0x20C07C, char[], ".tga");                               // sprite picture ending
TITLE_DATA(0x20C084, char[], "00");                                 // sprite picture suffix
TITLE_DATA(0x20C088, char[], "sprite_1a_");                         // sprite picture 1a
TITLE_DATA(0x20C0A4, char[], "sprite_3a_");                         // sprite picture 3a
TITLE_DATA(0x20C0BC, char[], "flame ");                             // sprite picture 1b
TITLE_DATA(0x20C0DC, char[], "sprite_3b_");                         // sprite picture 3b
TITLE_DATA(0x20C0FC, char[], "sprite_2a_");                         // sprite picture 2a
TITLE_DATA(0x20C114, char[], "sprite_2b_");                         // sprite picture 2b
TITLE_DATA(0x20C134, f32, 16000.0);                                 // sprite light reach
TITLE_DATA(0x20C138, f32, 122500.0);                                // sprite light range squared
TITLE_DATA(0x20C13C, f32, 12.0);                                    // square side spread
TITLE_DATA(0x20C144, f32, 20.0);                                    // square throw speed
TITLE_DATA(0x20C14C, f32, 1.0);                                     // square fall
TITLE_DATA(0x20C15C, char[], "square.tga");                         // thrown square texture name
TITLE_DATA(0x20C170, char[], "second bolt.tga");                    // second bolt texture name
TITLE_DATA(0x20C18C, char[], "first bolt.tga");                     // first bolt texture name
TITLE_DATA(0x20C1AC, f32, 1.6);                                     // free bolt jitter
TITLE_DATA(0x20C1B0, char[], " light");                             // effect light suffix
TITLE_DATA(0x20C1B8, char[], "spark.tga");                          // spark texture name
TITLE_DATA(0x20C1CC, f32, 0.1);                                     // spark glow blue
TITLE_DATA(0x20C1D0, f32, 0.25);                                    // spark glow green
TITLE_DATA(0x20C1D4, f32, 500.0);                                   // effect light reach
TITLE_DATA(0x20C1D8, char[], "ring.tga");                           // ring texture name
TITLE_DATA(0x20C1F4, f32, -12.0);                                   // ring closing corner 1
TITLE_DATA(0x20C1F8, f32, 12.0);                                    // ring closing corner 2
TITLE_DATA(0x20C1FC, f32, 18.0);                                    // ring closing corner 3
TITLE_DATA(0x20C200, f32, 1.0);                                     // ring texture begin
TITLE_DATA(0x20C204, f32, 0.15915494);                              // ring texture rate
TITLE_DATA(0x20C208, char[], "swelling.tga");                       // swelling sprite texture name
TITLE_DATA(0x20C220, f32, 0.01);                                    // dense particle period
TITLE_DATA(0x20C224, char[], "fire.tga");                           // fire texture name
TITLE_DATA(0x20C244, char[], "rising band.tga");                    // rising band texture name
TITLE_DATA(0x20C268, char[], "trail.tga");                          // trail texture name
TITLE_DATA(0x20C280, char[], "third wall.tga");                     // third wall texture name
TITLE_DATA(0x20C2A4, char[], "second wall.tga");                    // second wall texture name
TITLE_DATA(0x20C2C8, char[], "column.tga");                         // column texture name
TITLE_DATA(0x20C2E4, f32, 0.35);                                    // star ray speed
TITLE_DATA(0x20C2E8, f32, 0.45);                                    // star ray speed spread
TITLE_DATA(0x20C2EC, char[], "ray child");                          // child effect class
TITLE_DATA(0x20C2FC, char[], "ribbon.tga");                         // ribbon texture name
TITLE_DATA(0x20C318, f32, 0.11111111);                              // streak path step
TITLE_DATA(0x20C31C, char[], " sound");                             // disc sound suffix
TITLE_DATA(0x20C328, f32, 12.75);                                   // warm up grey
TITLE_DATA(0x20C32C, f32, 0.6666667);                               // strip floor end texture
TITLE_DATA(0x20C330, f32, 0.33333334);                              // strip floor begin texture
TITLE_DATA(0x20C334, f32, -0.16666667);                             // strip floor begin
TITLE_DATA(0x20C338, char[], "piece.tga");                          // tumbling piece texture name
TITLE_DATA(0x20C358, f32, 3.5);                                     // burst rise time
TITLE_DATA(0x20C35C, char[], "turning square.tga");                 // turning square texture name
TITLE_DATA(0x20C37C, char[], " sound");                             // ball sound suffix
TITLE_DATA(0x20C384, char[], "shell.tga");                          // shell texture name
TITLE_DATA(0x20C3A4, char[], "shell 12.tga");                       // level 12 shell texture name
TITLE_DATA(0x20C3C4, char[], "second shell.tga");                   // second shell texture name
TITLE_DATA(0x20C3E4, f32, 7.853982);                                // shell swell angle
TITLE_DATA(0x20C3E8, f32, 0.62831855);                              // shell side angle
TITLE_DATA(0x20C3EC, char[], "light ray.tga");                      // light ray texture name
TITLE_DATA(0x20C40C, f32, 2.5);                                     // spark fall
TITLE_DATA(0x20C410, f32, 6.6666665);                               // light change slope
TITLE_DATA(0x20C414, char[], "swarm.tga");                          // swarm piece texture name
TITLE_DATA(0x20C438, f32, 8.0);                                     // emitting least step
TITLE_DATA(0x20C43C, char[], "kind 1");                             // particle kind 1 name
TITLE_DATA(0x20C448, char[], "kind 2");                             // particle kind 2 name
TITLE_DATA(0x20C45C, char[], "kind 3");                             // particle kind 3 name
TITLE_DATA(0x20C474, char[], "kind 4");                             // particle kind 4 name
TITLE_DATA(0x20C488, char[], "kind 5");                             // particle kind 5 name
TITLE_DATA(0x20C498, char[], "kind 6");                             // particle kind 6 name
TITLE_DATA(0x20C4A4, char[], "kind 7");                             // particle kind 7 name
TITLE_DATA(0x20C4B4, char[], "kind 8");                             // particle kind 8 name
TITLE_DATA(0x20C4C4, char[], "kind 9");                             // particle kind 9 name
TITLE_DATA(0x20C4D4, char[], "kind 10");                            // particle kind 10 name
TITLE_DATA(0x20C4E4, char[], "kind 11");                            // particle kind 11 name
TITLE_DATA(0x20C4F4, char[], "kind 12");                            // particle kind 12 name
TITLE_DATA(0x20C500, char[], "kind 13");                            // particle kind 13 name
TITLE_DATA(0x20C510, char[], "kind 14");                            // particle kind 14 name
TITLE_DATA(0x20C518, char[], "arc.tga");                            // arc texture name
TITLE_DATA(0x20C538, char[], "flickering square.tga");              // flickering square texture name
TITLE_DATA(0x20C554, char[], "thrown sprite.tga");                  // thrown sprite texture name
TITLE_DATA(0x20C570, f32, 130.0);                                   // thrown sprite fall
TITLE_DATA(0x20C574, char[], "facing square.tga");                  // facing square texture name
TITLE_DATA(0x20C590, char[], "fire burst.tga");                     // fire burst texture name
TITLE_DATA(0x20C5AC, char[], "fire ray.tga");                       // fire ray texture name
TITLE_DATA(0x20C5C8, char[], "falling sprite.tga");                 // falling sprite texture name
TITLE_DATA(0x20C5E0, char[], "darkening.tga");                      // darkening particle texture name
TITLE_DATA(0x20C5F4, char[], "curtain.tga");                        // curtain texture name
TITLE_DATA(0x20C608, char[], "petal.tga");                          // petal texture name
TITLE_DATA(0x20C61C, char[], "bolt target");                        // second bolt target name
TITLE_DATA(0x20C62C, char[], " motes");                             // mote effect suffix
TITLE_DATA(0x20C634, char[], "halo.tga");                           // halo texture name
TITLE_DATA(0x20C650, f32, 30.0);                                    // particle drift speed
TITLE_DATA(0x20C654, char[], "dome.tga");                           // dome texture name
TITLE_DATA(0x20C66C, f32, 0.15707964);                              // dome latitude step
TITLE_DATA(0x20C670, char[], "bobbing sprite.tga");                 // bobbing sprite texture name
TITLE_DATA(0x20C68C, char[], "hoop ribbon.tga");                    // hoop ribbon texture name
TITLE_DATA(0x20C6A8, char[], " beam");                              // driven effect suffix
TITLE_DATA(0x20C6B0, char[], "beam source");                        // third driven effect owner
TITLE_DATA(0x20C6C4, char[], "beam particle.tga");                  // beam particle texture name
TITLE_DATA(0x20C6E0, char[], "beam.tga");                           // beam texture name
TITLE_DATA(0x20C6FC, f32, 600.0);                                   // beam light reach
TITLE_DATA(0x20C700, f32, 130.0);                                   // flat ring outer radius
TITLE_DATA(0x20C704, f32, 110.0);                                   // flat ring inner radius
TITLE_DATA(0x20C708, f32, 0.19634955);                              // flat ring step
TITLE_DATA(0x20C70C, f32, 300.0);                                   // soft effect light reach
TITLE_DATA(0x20C710, f32, 127.5);                                   // warm sprite blue
TITLE_DATA(0x20C714, char[], "star.tga");                           // star texture name
TITLE_DATA(0x20C730, f32, 37.699112);                               // star wave frequency 2
TITLE_DATA(0x20C734, f32, 25.132741);                               // star wave frequency 3
TITLE_DATA(0x20C738, f32, 12.566371);                               // waver frequency 1
TITLE_DATA(0x20C73C, f32, 191.25);                                  // warm sprite green
TITLE_DATA(0x20C740, f32, -1.5707964);                              // wobble begin
TITLE_DATA(0x20C744, char[], "wavering band.tga");                  // wavering band texture name
TITLE_DATA(0x20C760, f32, 0.07957747);                              // wobble damping
TITLE_DATA(0x20C764, f32, 0.12566371);                              // ribbon step
TITLE_DATA(0x20C768, char[], " light2");                            // second light suffix
TITLE_DATA(0x20C770, char[], "third");                              // duel third name
TITLE_DATA(0x20C77C, char[], "n11");                                // glow node 11
TITLE_DATA(0x20C784, char[], "n10");                                // glow node 10
TITLE_DATA(0x20C78C, char[], "n9");                                 // glow node 9
TITLE_DATA(0x20C798, char[], "n8");                                 // glow node 8
TITLE_DATA(0x20C7A4, char[], "n7");                                 // glow node 7
TITLE_DATA(0x20C7B0, char[], "n6");                                 // glow node 6
TITLE_DATA(0x20C7B8, char[], "n5");                                 // glow node 5
TITLE_DATA(0x20C7C0, char[], "n4");                                 // glow node 4
TITLE_DATA(0x20C7C8, char[], "n3");                                 // glow node 3
TITLE_DATA(0x20C7D0, char[], "m11");                                // mirrored glow node 11
TITLE_DATA(0x20C7D8, char[], "m10");                                // mirrored glow node 10
TITLE_DATA(0x20C7E0, char[], "m9");                                 // mirrored glow node 9
TITLE_DATA(0x20C7E8, char[], "m8");                                 // mirrored glow node 8
TITLE_DATA(0x20C7F4, char[], "m7");                                 // mirrored glow node 7
TITLE_DATA(0x20C800, char[], "m6");                                 // mirrored glow node 6
TITLE_DATA(0x20C80C, char[], "m5");                                 // mirrored glow node 5
TITLE_DATA(0x20C818, char[], "m4");                                 // mirrored glow node 4
TITLE_DATA(0x20C824, char[], "m3");                                 // mirrored glow node 3
TITLE_DATA(0x20C830, f32, 18.849556);                               // waver frequency 2
TITLE_DATA(0x20C834, f32, 100.0);                                   // target aim height
TITLE_DATA(0x20C838, char[], "hand");                               // band node name
TITLE_DATA(0x20C840, f32, 100.0);                                   // flash depth
TITLE_DATA(0x21ADD0, EffectName[2], {{.name = "points", .create = 0xF8720}, {.name = "sprites", .create = 0xF9C60}});
TITLE_DATA(0x21AF1C, f32[4][2], {{0, 1}, {1, 1}, {0, 0}, {1, 0}});  // flicker corners
TITLE_DATA(0x21AF3C, u32, 1);                                       // sprite picture set
TITLE_DATA(0x21AF40, f32[4][2], {{0, 1}, {1, 1}, {0, 0}, {1, 0}});  // sprite corners
TITLE_DATA(0x21AF60, f32, 36.0);                                    // sprite half width
TITLE_DATA(0x21AF64, f32, 54.0);                                    // sprite half height
TITLE_DATA(0x21AF68, f32, 1.0);                                     // sprite phase rate
TITLE_DATA(0x21AF70, f32, 5.0);                                     // trough offset z
TITLE_DATA(0x21AF74, f32, -20.0);                                   // trough offset y
TITLE_DATA(0x21AF78, f32[4][3], {{0, 0, 0}, {60, 40, 20}, {20, 90, -40}, {-50, 130, 0}});  // streak key points
TITLE_DATA(0x21AFAC, f32[2][3], {{1, 0.6, 0.2}, {1, 0.9, 0.5}});                           // particle kind 6 colours
TITLE_DATA(0x21AFC4, f32[4][2], {{0, 1}, {1, 1}, {0, 0}, {1, 0}});                         // flickering square corners
TITLE_DATA(0x21AFE4, f32[2][3], {{60, 90, 255}, {170, 200, 255}});                         // curtain colours
TITLE_DATA(0x21AFFC, f32[2][3], {{60, 255, 90}, {200, 255, 120}});                         // strand colours
TITLE_DATA(0x21B014, f32[5], {5, 9, 7, 11, 8});                                            // ring sizes
TITLE_DATA(
    0x21B028, f32[6][3],
    {{12, 90, 255}, {120, 200, 255}, {255, 60, 60}, {255, 170, 90}, {90, 255, 60}, {220, 255, 120}});  // ribbon colours
TITLE_DATA(0x21B070, f32[5][4],
           {{1, 1, 1, 0}, {1, 0, 0, 0}, {0, 1, 0, 0}, {0, 0, 1, 0}, {1, 1, 0, 0}});  // light presets
TITLE_DATA(0x353724, f32, 0.0);                                                      // trough offset x
