// The object that the hero aims at, and how scripts set the aiming.
#include "title/hud/focus_target.h"

#include "title/files/file_path.h"
#include "title/hud/held_picture.h"
#include "title/maths/scalar_math.h"
#include "title/objects/named_objects.h"
#include "title/system/current_play.h"

namespace title {

// Sets up and clears the state that the target selection and its marker share. Loading puts the
// settings and timers at their defaults, scripts may change the settings during the level, and
// release empties the pointers to objects.
constexpr Ptr<Ptr<ResourceRecord>> focus_marker_picture{0x357C44};

GUEST_FUNCTION(sub_00152900, focus_target_load);
void focus_target_load() {
    constexpr Number usual_height_factor{0x2037E0, 0.6};
    {
        // The inner block ends the folder object's life right after the picture is loaded.
        const FileFolder folder(hud_picture_folder);
        held_picture_load(focus_marker_picture_name, focus_marker_picture, focus_marker_texture);
    }
    *focus_cursor = 0;
    *focus_candidate_count = 0;
    *focus_rebuild_time = 0;
    *focus_height_factor = static_cast<f32>(usual_height_factor);
    *focus_needs_sight = false;
    *focus_rebuilds_quickly = false;
    *focus_ignores_height = false;
    *focus_selection_time = 0;
    *focus_hold_time = 0;
}

GUEST_FUNCTION(sub_00152CB0, focus_target_release);
void focus_target_release() {
    held_picture_release(focus_marker_picture, focus_marker_texture);
    // Its objects go with the level.
    *focus_object = nullptr;
    *selected_focus_object = nullptr;
    *focus_marker_node = -1;
}

constexpr Ptr<f32> focus_time{0x357C40};  // 0 when the focus object is dropped

GUEST_FUNCTION(sub_00152860, focus_target_drop);
Ptr<NamedObject> focus_target_drop(Ptr<NamedObject> object) {
    const Ptr<NamedObject> focus = *focus_object;
    // The former focus is returned even when another object was named and nothing changed;
    // selected_focus_object is left as it is.
    if (object == focus) {
        *focus_object = nullptr;
        *focus_time = 0;
    }
    return focus;
}

// The value is floored first, so 0.5 counts as 0 and switches the test off, while 1 switches it
// on.
GUEST_FUNCTION(sub_00152890, focus_target_set_sight_test);
void focus_target_set_sight_test(f32 value) {
    *focus_needs_sight = math_floor_to_int(value) != 0;
}

GUEST_FUNCTION(sub_001528B0, focus_target_set_quick_rebuild);
void focus_target_set_quick_rebuild(f32 value) {
    *focus_rebuilds_quickly = math_floor_to_int(value) != 0;
}

// The stored flag has the opposite sense: a value of 1 clears it and so turns the height test on.
GUEST_FUNCTION(sub_001528D0, focus_target_set_height_test);
void focus_target_set_height_test(f32 value) {
    *focus_ignores_height = math_floor_to_int(value) == 0;
}

// At 0 the height test accepts any height difference.
GUEST_FUNCTION(sub_001528F0, focus_target_set_height_factor);
void focus_target_set_height_factor(f32 value) {
    *focus_height_factor = value;
}

}  // namespace title
