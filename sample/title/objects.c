// What src/title/objects reads.
#include "title/title_data.h"
#include "title_functions.h"

// The class of an object leads to a piece of code, and the function that is called there makes the object.
#define CREATOR(function)                    \
    static void call_##function(void) {      \
        __asm__ volatile("call " #function); \
    }
CREATOR(level_object_create_plain)
CREATOR(level_object_create_area)
CREATOR(level_object_create_light)
CREATOR(level_object_create_effect)
CREATOR(level_object_create_actor)
CREATOR(level_object_discard)
CREATOR(turning_object_create)
CREATOR(placed_effect_create)
CREATOR(object_sound_create)
CREATOR(pickup_object_create)
CREATOR(emitter_object_create)

enum { PLAIN, AREA, LIGHT, EFFECT, COLLECTIBLE, PLACED_EFFECT, SOUND, PICKUP, NOTHING };
TITLE_DATA(0x28518, Function* [11], {
    call_level_object_create_plain, call_level_object_create_area, call_level_object_create_light,
        call_level_object_create_effect, call_turning_object_create, call_placed_effect_create,
        call_object_sound_create, call_pickup_object_create, call_level_object_discard
});
TITLE_DATA(0x28544, u8[52],
           {PLAIN, AREA, LIGHT, EFFECT, COLLECTIBLE, PLAIN, NOTHING, PLACED_EFFECT, SOUND, PICKUP});  // classes 0 to 51
enum { ACTOR, EMITTER };
TITLE_DATA(0x28578, Function* [6], { call_level_object_create_actor, call_emitter_object_create });
TITLE_DATA(0x28590, u8[198], {[255 - 58] = EMITTER});  // classes 58 to 255

TITLE_DATA(0x1FBE2C, char[], "opened");                                            // opened property
TITLE_DATA(0x1FBE3C, char[], "class");                                             // class property
TITLE_DATA(0x1FBE58, char[], "extents");                                           // bounds volume name
TITLE_DATA(0x1FBE68, f32, -10000);                                                 // bounds start maximum
TITLE_DATA(0x1FBE70, char[], "myself_");                                           // hero prefix
TITLE_DATA(0x1FBE78, char[], "myself");                                            // hero keyword
TITLE_DATA(0x1FBE84, char[], "place");                                             // position property
TITLE_DATA(0x1FBE94, char[], "turn");                                              // rotation property
TITLE_DATA(0x1FBEA8, char[], "active");                                            // active property
TITLE_DATA(0x1FBEB0, char[], "light mask");                                        // light mask property
TITLE_DATA(0x1FBEC4, char[], ".lob");                                              // object model extension
TITLE_DATA(0x1FBECC, char[], "\\");                                                // folder separator
TITLE_DATA(0x1FBED0, char[], "models\\");                                          // model folder
TITLE_DATA(0x1FBED8, char[], "model");                                             // model property
TITLE_DATA(0x1FBEE4, char[], "cover");                                             // cover property
TITLE_DATA(0x1FBEF0, char[], "area");                                              // area frame name
TITLE_DATA(0x1FBEF8, char[], "excluded");                                          // light exclusion property
TITLE_DATA(0x1FBF04, char[], "light");                                             // light frame name
TITLE_DATA(0x1FBF0C, char[], "colour");                                            // colour property
TITLE_DATA(0x1FBF14, char[], "word 8");                                            // light word 8 property
TITLE_DATA(0x1FBF20, char[], "word 7");                                            // light word 7 property
TITLE_DATA(0x1FBF2C, char[], "strength");                                          // light strength property
TITLE_DATA(0x1FBF38, char[], "fall-off");                                          // light fall off property
TITLE_DATA(0x1FBF44, char[], "light kind");                                        // light kind property
TITLE_DATA(0x1FBF50, char[], "size");                                              // point size property
TITLE_DATA(0x1FBF58, char[], "cloud");                                             // growing glow name
TITLE_DATA(0x1FBF60, char[], "growing shells 2");                                  // coloured shells second name
TITLE_DATA(0x1FBF78, char[], "growing shells");                                    // coloured shells name
TITLE_DATA(0x1FBF88, char[], "height");                                            // curtain height property
TITLE_DATA(0x1FBF90, char[], "curtains");                                          // light curtains name
TITLE_DATA(0x1FBFA0, char[], "swarm");                                             // particle ball name
TITLE_DATA(0x1FBFAC, char[], "value 6");                                           // disc value 6 property
TITLE_DATA(0x1FBFB4, char[], "value 5");                                           // disc value 5 property
TITLE_DATA(0x1FBFBC, char[], "count");                                             // disc count property
TITLE_DATA(0x1FBFC8, char[], "radius");                                            // radius property
TITLE_DATA(0x1FBFD0, char[], "speed");                                             // speed property
TITLE_DATA(0x1FBFD8, char[], "height");                                            // disc height property
TITLE_DATA(0x1FBFE4, char[], "disc");                                              // particle vent name
TITLE_DATA(0x1FBFF0, char[], "effect");                                            // effect class property
TITLE_DATA(0x1FBFFC, char[], "has model");                                         // effect model property
TITLE_DATA(0x1FC008, char[], "single flag");                                       // single sprite flag property
TITLE_DATA(0x1FC014, char[], "value 5");                                           // launcher value 5 property
TITLE_DATA(0x1FC01C, char[], "mode");                                              // launcher mode property
TITLE_DATA(0x1FC024, char[], "value 2");                                           // launcher value 2 property
TITLE_DATA(0x1FC02C, char[], "launcher");                                          // launcher class name
TITLE_DATA(0x1FC03C, char[], "flag 8");                                            // sprite second flag property
TITLE_DATA(0x1FC048, char[], "flag 0");                                            // sprite flag 0 property
TITLE_DATA(0x1FC054, char[], "size");                                              // sprite size property
TITLE_DATA(0x1FC05C, char[], "flicker");                                           // flicker class name
TITLE_DATA(0x1FC068, char[], "flag 2");                                            // flag 2 property
TITLE_DATA(0x1FC070, char[], "flag 1");                                            // flag 1 property
TITLE_DATA(0x1FC080, char[], "flag 0");                                            // flag 0 property
TITLE_DATA(0x1FC08C, char[], "point turn");                                        // point rotation property
TITLE_DATA(0x1FC0B0, char[], "points");                                            // marked points class name
TITLE_DATA(0x1FC0C0, char[], "own");                                               // own effect property
TITLE_DATA(0x1FC0C8, char[], "sprites 3");                                         // sprite class 3 name
TITLE_DATA(0x1FC0D8, char[], "sprites 2");                                         // sprite class 2 name
TITLE_DATA(0x1FC1A8, char[], "0");                                                 // third sprite suffix
TITLE_DATA(0x1FC1AC, char[], "sprite");                                            // level 20 sprite prefix
TITLE_DATA(0x1FC1B4, char[], "sprites");                                           // sprite class name
TITLE_DATA(0x1FC1C0, char[], "kind");                                              // placed class property
TITLE_DATA(0x1FC1C8, char[], "value");                                             // discarded value property
TITLE_DATA(0x1FC1DC, char[], "visible");                                           // visibility property
TITLE_DATA(0x1FC1EC, char[], "freeze");                                            // freeze property
TITLE_DATA(0x1FC1FC, char[], "always on");                                         // unfrozen object name
TITLE_DATA(0x1FC208, char[], "shown");                                             // shown property
TITLE_DATA(0x1FC218, char[], "types\\");                                           // definition folder
TITLE_DATA(0x2044C8, char[], "collect model");                                     // collect model property
TITLE_DATA(0x2044D8, char[], "collect");                                           // collect sound suffix
TITLE_DATA(0x2044E0, char[], "collect animation");                                 // collect animation property
TITLE_DATA(0x2044F8, char[], "collect by");                                        // collect guard property
TITLE_DATA(0x204A70, f32[3], {0, 1, 2});                                           // borrowed start times
TITLE_DATA(0x204AC4, char[], "kept 4");                                            // kept particle 4 name
TITLE_DATA(0x204ACC, char[], "kept 3");                                            // kept particle 3 name
TITLE_DATA(0x204AE0, char[], "kept 1");                                            // kept particle 1 name
TITLE_DATA(0x204AE8, char[], "value14");                                           // animated value 14 property
TITLE_DATA(0x204AF0, char[], "value13");                                           // animated value 13 property
TITLE_DATA(0x204AF8, char[], "value12");                                           // animated value 12 property
TITLE_DATA(0x204B04, char[], "value11");                                           // animated value 11 property
TITLE_DATA(0x204B0C, char[], "value10");                                           // animated value 10 property
TITLE_DATA(0x204B14, char[], "value9");                                            // animated value 9 property
TITLE_DATA(0x204B20, char[], "value8");                                            // animated value 8 property
TITLE_DATA(0x204B2C, char[], "value7");                                            // animated value 7 property
TITLE_DATA(0x204B34, char[], "value6");                                            // animated value 6 property
TITLE_DATA(0x204B48, char[], "value5");                                            // animated value 5 property
TITLE_DATA(0x204B58, char[], "value4");                                            // animated value 4 property
TITLE_DATA(0x204B70, char[], "value3");                                            // animated value 3 property
TITLE_DATA(0x204B84, char[], "value2");                                            // animated value 2 property
TITLE_DATA(0x204B90, char[], "value1");                                            // animated value 1 property
TITLE_DATA(0x204B9C, char[], "effect");                                            // level effect node name
TITLE_DATA(0x204BA4, char[], "no emitter 2");                                      // unspawned emitter 2 name
TITLE_DATA(0x204BB4, char[], "none 1");                                            // unspawned emitter 1 name
TITLE_DATA(0x204BC0, char[], "emitter");                                           // emitter property
TITLE_DATA(0x204BCC, char[], "kind");                                              // effect kind property
TITLE_DATA(0x204BD4, char[], "count");                                             // effect count property
TITLE_DATA(0x204BF0, char[], "rate");                                              // emission rate property
TITLE_DATA(0x204BF8, char[], "pz%d");                                              // pull z property format
TITLE_DATA(0x204C00, char[], "py%d");                                              // pull y property format
TITLE_DATA(0x204C08, char[], "px%d");                                              // pull x property format
TITLE_DATA(0x204C10, char[], "pull%d");                                            // pull property format
TITLE_DATA(0x204C18, char[], "n3");                                                // emitter number 3 property
TITLE_DATA(0x204C1C, char[], "dh");                                                // height rate property
TITLE_DATA(0x204C20, char[], "dw");                                                // width rate property
TITLE_DATA(0x204C24, char[], "da");                                                // alpha rate property
TITLE_DATA(0x204C28, char[], "db");                                                // blue rate property
TITLE_DATA(0x204C2C, char[], "dg");                                                // green rate property
TITLE_DATA(0x204C30, char[], "dr");                                                // red rate property
TITLE_DATA(0x204C34, char[], "low speed");                                         // least speed property
TITLE_DATA(0x204C40, char[], "top speed");                                         // greatest speed property
TITLE_DATA(0x204C4C, char[], "spin");                                              // particle spin property
TITLE_DATA(0x204C58, char[], "number 1");                                          // emitter number 1 property
TITLE_DATA(0x204D40, char[], "item");                                              // item property
TITLE_DATA(0x204FF4, char[], "type");                                              // type keyword
TITLE_DATA(0x205078, char[], "part0");                                             // veiled part 10 name
TITLE_DATA(0x205094, char[], "part8");                                             // veiled part 8 name
TITLE_DATA(0x205674, char[], "turning");                                           // turning object frame name
TITLE_DATA(0x20567C, char[], "moves");                                             // object moves property
TITLE_DATA(0x205688, char[], "mode");                                              // turning mode property
TITLE_DATA(0x2056B0, f32, -10000.0);                                               // taken item height
TITLE_DATA(0x2056B4, f32, 0.01);                                                   // taken item scale
TITLE_DATA(0x2056B8, f32, 2500.0);                                                 // item reach squared
TITLE_DATA(0x207914, char[], "far object");                                        // mover far object property
TITLE_DATA(0x207924, char[], "travel time");                                       // mover travel time property
TITLE_DATA(0x207934, char[], "mode");                                              // mover mode property
TITLE_DATA(0x20795C, char[], "lift sound");                                        // lift sound suffix
TITLE_DATA(0x207968, char[], "linked mover");                                      // lift mover property
TITLE_DATA(0x207978, char[], "lift mode");                                         // lift mode property
TITLE_DATA(0x207A38, f32, 0.0002);                                                 // slide acceleration
TITLE_DATA(0x207A3C, f32, 0.0002);                                                 // slide braking
TITLE_DATA(0x207A40, f64, 0.5);                                                    // slide braking start
TITLE_DATA(0x207A48, char[], "arrival sound %d");                                  // arrival sound format
TITLE_DATA(0x207A68, char[], "slide sound %d");                                    // slide sound format
TITLE_DATA(0x207A88, char[], "turn sound");                                        // turn sound name
TITLE_DATA(0x207AA8, char[], "turn clear");                                        // turn clear box name
TITLE_DATA(0x207AC0, char[], "turn call");                                         // turn call box name
TITLE_DATA(0x207AD8, char[], "turn return");                                       // turn return box name
TITLE_DATA(0x207AF0, char[], "q call %d");                                         // slide q call box format
TITLE_DATA(0x207B0C, char[], "p call %d");                                         // slide p call box format
TITLE_DATA(0x207B24, char[], "hold two %d %d");                                    // second hold box format
TITLE_DATA(0x207B40, char[], "hold one %d %d");                                    // first hold box format
TITLE_DATA(0x207B5C, char[], "q clear %d");                                        // slide q clear box format
TITLE_DATA(0x207B78, char[], "p clear %d");                                        // slide p clear box format
TITLE_DATA(0x207B90, char[], "moving part 3");                                     // marked part 3 name
TITLE_DATA(0x207BAC, char[], "moving part 2");                                     // marked part 2 name
TITLE_DATA(0x207BC8, char[], "moving part 1");                                     // marked part 1 name
TITLE_DATA(0x207BE4, f32, -90.0);                                                  // turning mover far angle
TITLE_DATA(0x209B10, char[], "-");                                                 // room name separator
TITLE_DATA(0x20A874, f32, -100000.0);                                              // list bounds last
TITLE_DATA(0x20A878, f32, 100000.0);                                               // list bounds first
TITLE_DATA(0x20A87C, char[], "spot.tga");                                          // ground shade texture name
TITLE_DATA(0x20ACC0, char[], "hn2");                                               // node 2 of set 0
TITLE_DATA(0x20AD7C, char[], "co8");                                               // object 8 of set 0
TITLE_DATA(0x20AD90, char[], "co7");                                               // object 7 of set 0
TITLE_DATA(0x20ADA4, char[], "lo8");                                               // object 8 of set 1
TITLE_DATA(0x20ADB4, char[], "lo7");                                               // object 7 of set 1
TITLE_DATA(0x20B01C, char[], "part7");                                             // veiled part 7 name
TITLE_DATA(0x20B024, char[], "part6");                                             // veiled part 6 name
TITLE_DATA(0x20B02C, char[], "part5");                                             // veiled part 5 name
TITLE_DATA(0x20B034, char[], "part4");                                             // veiled part 4 name
TITLE_DATA(0x20B03C, char[], "part3");                                             // veiled part 3 name
TITLE_DATA(0x20B044, char[], "part1");                                             // veiled part 1 name
TITLE_DATA(0x20B04C, char[], "co10");                                              // object 10 of set 0
TITLE_DATA(0x20B060, char[], "co9");                                               // object 9 of set 0
TITLE_DATA(0x20B070, char[], "co6");                                               // object 6 of set 0
TITLE_DATA(0x20B07C, char[], "co5");                                               // object 5 of set 0
TITLE_DATA(0x20B088, char[], "co4");                                               // object 4 of set 0
TITLE_DATA(0x20B094, char[], "co3");                                               // object 3 of set 0
TITLE_DATA(0x20B0A0, char[], "co2");                                               // object 2 of set 0
TITLE_DATA(0x20B0AC, char[], "co1");                                               // object 1 of set 0
TITLE_DATA(0x20B0B8, char[], "hn1");                                               // node 1 of set 0
TITLE_DATA(0x20B0D0, char[], "lo10");                                              // object 10 of set 1
TITLE_DATA(0x20B0E4, char[], "lo9");                                               // object 9 of set 1
TITLE_DATA(0x20B0F4, char[], "lo6");                                               // object 6 of set 1
TITLE_DATA(0x20B0FC, char[], "lo5");                                               // object 5 of set 1
TITLE_DATA(0x20B104, char[], "lo4");                                               // object 4 of set 1
TITLE_DATA(0x20B10C, char[], "lo3");                                               // object 3 of set 1
TITLE_DATA(0x20B114, char[], "lo2");                                               // object 2 of set 1
TITLE_DATA(0x20B11C, char[], "lo1");                                               // object 1 of set 1
TITLE_DATA(0x20B124, char[], "sn2");                                               // node 2 of set 1
TITLE_DATA(0x20B140, char[], "sn1");                                               // node 1 of set 1
TITLE_DATA(0x20D908, char[], "own");                                               // own value word
TITLE_DATA(0x20D910, char[], "shared");                                            // shared value word
TITLE_DATA(0x20D918, char[], "object");                                            // object word
TITLE_DATA(0x20D920, char[], "path");                                              // path section name
TITLE_DATA(0x20D928, char[], "script");                                            // script section name
TITLE_DATA(0x20D94C, char[], "hangson");                                           // attach point keyword
TITLE_DATA(0x20D958, char[], "childfile");                                         // child file keyword
TITLE_DATA(0x20D964, char[], "childname");                                         // child name keyword
TITLE_DATA(0x20D970, char[], "rotation");                                          // rotation keyword
TITLE_DATA(0x20D97C, char[], "size");                                              // size keyword
TITLE_DATA(0x20D988, char[], "shapename");                                         // volume name keyword
TITLE_DATA(0x20D994, char[], "point");                                             // path point keyword
TITLE_DATA(0x20D99C, char[], "points");                                            // path point count keyword
TITLE_DATA(0x20D9A4, char[], "closed");                                            // closed path keyword
TITLE_DATA(0x20D9AC, char[], "pathname");                                          // path name keyword
TITLE_DATA(0x20D9B8, char[], "linkname");                                          // link name keyword
TITLE_DATA(0x20D9C4, char[], "line");                                              // instruction keyword
TITLE_DATA(0x20D9CC, char[], "parameter");                                         // script parameter keyword
TITLE_DATA(0x20D9D8, char[], "lines");                                             // instruction count keyword
TITLE_DATA(0x20D9E0, char[], "scriptname");                                        // script name keyword
TITLE_DATA(0x20D9EC, char[], "property");                                          // property keyword
TITLE_DATA(0x20D9F8, char[], "objects");                                           // child count keyword
TITLE_DATA(0x20DA08, char[], "links");                                             // link count keyword
TITLE_DATA(0x20DA10, char[], "scripts");                                           // script count keyword
TITLE_DATA(0x20DA18, char[], "paths");                                             // path count keyword
TITLE_DATA(0x20DA20, char[], "values");                                            // property count keyword
TITLE_DATA(0x20DA28, char[], "shape");                                             // volume section name
TITLE_DATA(0x20DA30, char[], "thing");                                             // object type section name
TITLE_DATA(0x20DA38, char[], "lev");                                               // object type extension
TITLE_DATA(0x20DEF4, char[], "mor");                                               // second companion extension
TITLE_DATA(0x20DF00, char[], "level.lob");                                         // special level file name
TITLE_DATA(0x20DF0C, char[], "lob");                                               // level object extension
TITLE_DATA(0x20DF18, char[], "corners");                                           // part point count keyword
TITLE_DATA(0x20DF20, char[], "polygon");                                           // polygon section name
TITLE_DATA(0x20DF28, char[], "numbered two");                                      // object flag 158 2 keyword
TITLE_DATA(0x20DF38, char[], "numbered zero");                                     // object flag 158 0 keyword
TITLE_DATA(0x20DF4C, char[], "skeleton");                                          // skeleton section name
TITLE_DATA(0x20DF64, char[], "flag zero");                                         // object flag 157 0 keyword
TITLE_DATA(0x20DF74, char[], "flag seven");                                        // object flag 156 7 keyword
TITLE_DATA(0x20DF80, char[], "variants");                                          // variant track keyword
TITLE_DATA(0x20DF90, char[], "pivot");                                             // pivot keyword
TITLE_DATA(0x20DFA0, char[], "third text");                                        // third text keyword
TITLE_DATA(0x20DFB4, char[], "level");                                             // level section name
TITLE_DATA(0x2123F8, f32[3][3], {{-100, 0, 300}, {0, 0, 300}, {100, 0, 300}});     // borrowed first points
TITLE_DATA(0x21241C, f32[3][3], {{-100, 0, -300}, {0, 0, -300}, {100, 0, -300}});  // borrowed last points
TITLE_DATA(0x212440, f32[3], {0, 0, 100});                                         // borrowed second point
TITLE_DATA(0x21244C, f32[3], {0, 0, -100});                                        // borrowed third point
TITLE_DATA(0x218870, const char* [3], { "moving part 1", "moving part 2", "moving part 3" });  // level mover part names
