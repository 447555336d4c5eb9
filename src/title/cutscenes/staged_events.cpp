// Each event has a mark of its own, which is cleared when the next staged cutscene opens.
#include "title/cutscenes/staged_events.h"

#include "title/cutscenes/camera_sequence.h"
#include "title/level_files/level_object_loader.h"
#include "title/objects/named_objects.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"

namespace title {

// Runs the one-time events of staged cutscenes and holds the steps these cutscenes share:
// commanding effects by name, finding objects and frames, and hanging new frames. A cutscene
// passes its list in each frame, and an event comes in the first call that finds the clock above
// its tick and the mark unset. The mark alone keeps it from coming again.
void staged_events_run(std::initializer_list<StagedEvent> events) {
    for (const StagedEvent& event : events) {
        // The clock must be past the tick, not at it: an event with tick 0 waits until the clock
        // has left 0.
        if (!*event.mark && *cutscene_clock > event.tick) {
            *event.mark = true;
            // The mark is already set here, so an event that finds its objects missing and returns
            // early is not tried again.
            event.happen();
        }
    }
}

void staged_effects_command(std::initializer_list<Ptr<char>> names, EffectCommand command, f32 rate) {
    for (const Ptr<char> name : names) {
        effect_object_command(effect_object_of(named_object_find(name)), command, rate);
    }
}

Ptr<NamedObject> staged_object_find(Ptr<char> name, Ptr<char> other) {
    const Ptr<NamedObject> object = named_object_find(name);
    return object ? object : named_object_find(other);
}

Ptr<SceneFrame> staged_scenery_find(Ptr<char> name) {
    return scene_frame_find(level_root_frame(), name, 0);
}

void staged_frame_hang(Ptr<SceneFrame> parent, Ptr<SceneFrame> frame, const Mat4& place) {
    // Callers hand over what a search or a creation returned without testing it, and rely on this
    // check.
    if (parent && frame) {
        scene_frame_place(frame, place);
        scene_frame_attach_as_local(parent, frame, SceneLink::is_visitor);
    }
}

void staged_hall_lamps_start() {
    staged_effects_command(
        {Text{0x20A788, "hall1"}, Text{0x20A780, "hall2"}, Text{0x20A778, "hall3"}, Text{0x20A770, "hall4"},
         Text{0x20A768, "hall5"}, Text{0x20A760, "hall6"}, Text{0x20A758, "hall7"}, Text{0x20A750, "hall8"},
         Text{0x20A748, "hall9"}, Text{0x20A740, "hall10"}, Text{0x20A738, "hall11"}, Text{0x20A728, "hall12"},
         Text{0x20A718, "hall13"}, Text{0x20A708, "hall14"}},
        EffectCommand::start);
}

}  // namespace title
