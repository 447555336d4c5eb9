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

TITLE_DATA(0x1FC1C8, char[], "value");                                             // discarded value property
TITLE_DATA(0x204A70, f32[3], {0, 1, 2});                                           // borrowed start times
TITLE_DATA(0x207A40, f64, 0.5);                                                    // slide braking start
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
TITLE_DATA(0x20DF00, char[], "level.lob");                                         // special level file name
TITLE_DATA(0x2123F8, f32[3][3], {{-100, 0, 300}, {0, 0, 300}, {100, 0, 300}});     // borrowed first points
TITLE_DATA(0x21241C, f32[3][3], {{-100, 0, -300}, {0, 0, -300}, {100, 0, -300}});  // borrowed last points
TITLE_DATA(0x212440, f32[3], {0, 0, 100});                                         // borrowed second point
TITLE_DATA(0x21244C, f32[3], {0, 0, -100});                                        // borrowed third point
TITLE_DATA(0x218870, const char* [3], { "moving part 1", "moving part 2", "moving part 3" });  // level mover part names
