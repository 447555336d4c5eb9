// Sets up the level in which three objects float above their places, and starts what they do.
#include "title/special_levels/circling_objects.h"

#include <utility>

#include "title/actors/actor_record.h"
#include "title/cutscenes/cutscene_timeline.h"
#include "title/effects/commanded_effect.h"
#include "title/effects/effect_list.h"
#include "title/effects/effect_names.h"
#include "title/objects/named_object_parts.h"
#include "title/objects/named_objects.h"
#include "title/rooms/room_table.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/sound/object_sound.h"
#include "title/system/game_state.h"

namespace title {

// Prepares, starts and ends the show of the three objects; their motion reads the slots and flags
// that are filled here. Set-up changes the room links, finds the objects and sounds, lifts the
// objects and hangs the effect in its room. The start needs that done first: it works out the
// circle from the places set-up stored, chains the slots and sets off the effect.
constexpr Text circling_room_c_name{0x2099E0, "rc"};  // room whose links change; the effect hangs in room c

static void link_rooms() {
    constexpr Ptr<char> a = Text{0x2099E4, "ra"}, b{0x1FAC58}, c = circling_room_c_name, d = Text{0x2099D8, "rd"},
                        e = Text{0x2099DC, "re"};
    // Each pair cuts the second room from the first. a and b, and d and e, are cut in both
    // directions, the other two pairs in one only.
    constexpr Ptr<char> unlinked[][2] = {{a, b}, {c, a}, {b, a}, {d, e}, {d, c}, {e, d}};
    for (const auto& [room, neighbour] : unlinked) {
        room_unlink(room, neighbour);
    }
    room_link(a, e);
}

static void raise_objects() {
    constexpr Ptr<char> names[] = {Text{0x209998, "triad1"}, Text{0x209990, "triad2"}, Text{0x209988, "triad3"}};
    constexpr Number height{0x204FAC, 2.5};
    for (int i = 0; i < circling_objects.size(); ++i) {
        CirclingObject& slot = circling_objects[i];
        // Clearing puts the slot in the idle state with no start requested, so the object only
        // bobs until circling_objects_start.
        slot = {};
        slot.object = named_object_find(names[i]);
        if (const Ptr<SceneFrame> frame = slot.object ? slot.object->frame : nullptr) {
            slot.place = scene_frame_world(frame);
            // hover later swings by the same 2.5 around this height: an object found at 10 is
            // raised to 12.5 and bobs between 10 and 15.
            slot.place.translation().y = static_cast<f32>(slot.place.translation().y + height);
            scene_frame_place(frame, slot.place);
        }
    }
}

GUEST_FUNCTION(sub_000D4950, circling_objects_set_up);
void circling_objects_set_up() {
    constexpr Text circling_companion_name{0x204D28, "companion"};  // its expression is set with the hero's
    link_rooms();

    *first_catcher = named_object_find(Text{0x2099CC, "watched 1"}).as<ActorRecord>();
    *second_catcher = named_object_find(Text{0x2099C0, "watched 2"}).as<ActorRecord>();
    // Both get the sounds of the first one.
    const auto find_sound = [](Ptr<char> suffix) {
        // Searches by the first catcher, which must therefore be set before the lambda is called.
        return named_object_find_part(*first_catcher, suffix).as<ObjectSound>();
    };
    *first_sound = *second_sound = find_sound(Text{0x2099B0, "_sound"});
    *first_rise_sound = *second_rise_sound = find_sound(Text{0x2099A0, "_rise"});
    *first_sound_is_started = *second_sound_is_started = 0;
    *catcher_lets_go = false;
    *hero_catcher = 0;
    *circling_centre_is_known = false;
    raise_objects();
    *circling_phase = CirclingPhase::idle;

    *circling_effect = effect_create_by_name(Text{0x209978, "clouds 1"}, Text{0x209984, "fx"});
    const Ptr<RoomRecord> room = room_find_by_name(circling_room_c_name);
    if (*circling_effect && room) {
        scene_frame_attach(room->frame, *circling_effect, SceneLink::is_visitor);
    }
    cutscene_animation_show(named_object_find(circling_companion_name), expression_frame_name, 1);
    cutscene_animation_show(*hero_actor, expression_frame_name, 1);
}

GUEST_FUNCTION(sub_000D4DA0, circling_objects_start);
void circling_objects_start() {
    constexpr Number effect_height{0x1FAF34, 200};  // above the objects
    constexpr f32 rate = 0.2f;
    for (int i = 0; i < circling_objects.size(); ++i) {
        // Also requests the start of the swing, which hover grants at the end of its current
        // period. It averages the places of all slots; this loop changes only next_place, so the
        // order of the slots does not matter.
        circling_object_find_circle(circling_objects + i);
        // The remainder closes the ring: slot 0 goes to the place of 1, 1 to that of 2, and 2 to
        // that of 0.
        circling_objects[i].next_place = circling_objects[(i + 1) % circling_objects.size()].place;
    }
    *circling_phase = CirclingPhase::running;
    if (const Ptr<EffectObject> effect = *circling_effect) {
        Mat4 place = identity;
        // Centre and height come from circling_object_find_circle above, so this has to follow the
        // loop. With a height of 12.5 the effect stands at 212.5.
        place.translation() = {circling_objects[0].centre.x,
                               static_cast<f32>(circling_objects[0].height + effect_height),
                               circling_objects[0].centre.z};
        scene_frame_place(effect, place);
        // Without this the jump to the new place would be blended like a movement.
        scene_frame_skip_blend(effect);
        effect_object_command(effect, EffectCommand::start, rate);
    }
}

GUEST_FUNCTION(sub_000D5F60, circling_objects_release_effect);
void circling_objects_release_effect() {
    // The pointer is emptied before the frame is destroyed, so a second call finds nothing to do.
    if (const Ptr<EffectObject> effect = std::exchange(*circling_effect, nullptr)) {
        scene_frame_destroy(effect);
    }
}

}  // namespace title
