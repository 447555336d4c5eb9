// Switches the lights and shadows of named things for each cutscene.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Objects or frames whose lights and shadows are switched in cutscenes.
struct CutsceneLightEntry {
    Ptr<char> name;            // of an object or frame; numbers may follow it
    Ptr<u8> group_cutscenes;   // in which the lights are switched as a group; ended by 255
    Ptr<u8> light_cutscenes;   // that the entry leaves out, or is limited to; ended by 255, null: none
    Ptr<u8> shadow_cutscenes;  // the same for its shadow
    /// Bit 0: frame names; bit 1: no shadow; bit 2: no lights; bit 3: second light argument; bit 4: the lists name the
    /// cutscenes that count; bits 5 to 7: number format; bit 8: also the bare name; bit 9: always a group; bit 10: not
    /// only actors of the episode; bits 12 to 15: step - 1, 15: first and last only; bits 16 to 23: first number; bits
    /// 24 to 31: count - 1.
    u32 flags;
};
static_assert(sizeof(CutsceneLightEntry) == 20);

/// Restarts the lights of the table's objects when a cutscene starts.
void cutscene_light_table_start();

/// Starts or releases the lights and shadows of the table's objects for the current cutscene.
void cutscene_light_table_switch(bool on);

inline constexpr Ptr<b8> cutscene_lights_pending{0x33F8F0};  // the lights are set up in the next frame

inline constexpr Array<const CutsceneLightEntry, 155> cutscene_lights{0x218950};

}  // namespace title
