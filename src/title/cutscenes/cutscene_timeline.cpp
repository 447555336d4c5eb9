// What happens in each cutscene beside its actors, and when.
#include "title/cutscenes/cutscene_timeline.h"

#include <span>
#include <utility>
#include <vector>

#include "guest/format.h"
#include "title/characters/bystanders/animated_character.h"
#include "title/cutscenes/camera_sequence.h"
#include "title/cutscenes/cutscene_episode_driver.h"
#include "title/cutscenes/cutscene_episode_phase.h"
#include "title/cutscenes/cutscene_light_table.h"
#include "title/cutscenes/cutscene_scenery.h"
#include "title/cutscenes/cutscene_selection.h"
#include "title/cutscenes/swinging_points.h"
#include "title/effects/effect_class.h"
#include "title/effects/effect_list.h"
#include "title/effects/screen/screen_fade.h"
#include "title/hud/caption_line.h"
#include "title/level_files/level_object_loader.h"
#include "title/levels/level_content.h"
#include "title/models/animation/anim_play_record.h"
#include "title/models/model_instance.h"
#include "title/objects/named_object_switching.h"
#include "title/objects/named_objects.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/scene/typed_object.h"
#include "title/script/event_bindings.h"
#include "title/sound/sound_voice.h"
#include "title/system/case_table.h"
#include "title/text/game_text.h"

namespace title {

// ---- Faces and other parts whose looks are positions of an animation ----

Ptr<TypedObject> cutscene_frame_animation(Ptr<SceneFrame> root, Ptr<char> frame_name) {
    // A null root or an unknown name gives null rather than an error. The frame that is found is
    // read as a ModelInstance, so the name must be that of a model's frame.
    const Ptr<SceneFrame> frame = root ? scene_frame_find(root, frame_name, own_parts_only) : nullptr;
    return frame ? frame.as<ModelInstance>()->draw_handler : nullptr;
}

// Unlike cutscene_animation_set this saves nothing, so cutscene_animation_restore_all does not
// undo it. A null object or a frame without an animation is passed over, which lets perform hand
// in the result of its search unchecked.
void cutscene_animation_show(Ptr<NamedObject> object, Ptr<char> frame_name, f32 position) {
    if (const Ptr<TypedObject> animation = object ? cutscene_frame_animation(object->frame, frame_name) : nullptr) {
        anim_play_current_set_frame(animation, position);
    }
}

/// Animations and the positions to which they return.
static std::vector<std::pair<Ptr<TypedObject>, f32>> saved_positions;

// Each successful call adds an entry of its own to saved_positions, also when the frame is already
// in the list. When the object, the frame or its animation is not found, nothing is saved or
// changed.
GUEST_FUNCTION(sub_000CE040, cutscene_animation_set);
void cutscene_animation_set(Ptr<char> object_name, Ptr<char> frame_name, f32 position) {
    const Ptr<NamedObject> object = named_object_find(object_name);
    if (const Ptr<TypedObject> animation = object ? cutscene_frame_animation(object->frame, frame_name) : nullptr) {
        // The position has to be read before the next line overwrites it.
        saved_positions.emplace_back(animation, static_cast<f32>(anim_play_current_get_frame(animation)));
        anim_play_current_set_frame(animation, position);
    }
}

// Works from the oldest entry to the newest, so for a frame that was saved twice the newer entry
// is applied last.
GUEST_FUNCTION(sub_000CE0C0, cutscene_animation_restore_all);
void cutscene_animation_restore_all() {
    // The exchange leaves saved_positions empty while the loop walks the old list, so a second
    // call in a row changes nothing.
    for (const auto& [animation, position] : std::exchange(saved_positions, {})) {
        anim_play_current_set_frame(animation, position);
    }
}

// The list holds plain pointers to animations. It has to be emptied before those go away, because
// a later cutscene_animation_restore_all would otherwise write through them. The animations keep
// their present positions.
void cutscene_animation_forget() {
    saved_positions.clear();
}

// ---- Cues ----

namespace {

/// Something that happens to a thing once the cutscene's clock has passed a tick.
struct Cue {
    // The action decides how perform reads the other fields: name is an object, a frame of the
    // level or a room, and other is used only by shows, receives, looks and looks_for_now.
    enum Action {
        appears,    // an object is switched on
        vanishes,   // an object is switched off
        is_drawn,   // a frame of the level
        is_hidden,  // a frame of the level
        goes_out,   // a frame with all below it
        shows,      // an object shows the frame `other`
        welcomes,   // the view moves to a room
        receives,   // a room: the object `other` moves there
        looks,      // an object's part `other` takes a position of its animation
        // Like looks, but through cutscene_animation_set, so the old position is saved and can be
        // restored.
        looks_for_now,
    };

    // The cue is due only when the clock is greater than this: a cue of tick 387 is first
    // performed at 388.
    u32 tick;
    Action action;
    // For receives this is the room, not the thing that moves.
    Ptr<char> name;
    Ptr<char> other{};
    f32 position = 0;
};

/// Lets a frame be drawn, or not, together with the frames that it is linked to.
void set_drawn(Ptr<char> name, bool drawn) {
    // Without a level root, or when no frame has the name, the call does nothing.
    const Ptr<SceneFrame> frame = level_root_frame() ? scene_frame_find(level_root_frame(), name, 0) : nullptr;
    if (!frame) {
        return;
    }
    // The flag has the opposite sense of the argument: drawn clears not_listed and hidden sets it.
    frame->set(SceneFrame::not_listed, !drawn);
    scene_frame_for_each_child(frame, 0, [&](Ptr<SceneFrame> child) {
        if (child) {
            child->set(SceneFrame::not_listed, !drawn);
        }
    });
}

// Things are looked up by name each time a cue is performed, and no pointer is kept between
// frames. An object that is not found is skipped without an error.
void perform(const Cue& cue) {
    // Wrapped in a lambda so that the search runs only for the actions that need an object; rooms
    // and frames of the level have searches of their own.
    const auto object = [&] { return named_object_find(cue.name); };
    switch (cue.action) {
        case Cue::appears:
            if (const Ptr<NamedObject> found = object()) {
                named_object_switch_on(found);
            }
            break;
        case Cue::vanishes:
            if (const Ptr<NamedObject> found = object()) {
                named_object_switch_off(found);
            }
            break;
        case Cue::is_drawn:
        case Cue::is_hidden:
            set_drawn(cue.name, cue.action == Cue::is_drawn);
            break;
        case Cue::goes_out:
            cutscene_scenery_show_frame(level_root_frame(), cue.name, false);
            break;
        case Cue::shows:
            if (const Ptr<NamedObject> found = object()) {
                cutscene_scenery_show_frame(found->frame, cue.other, true);
            }
            break;
        case Cue::welcomes:
            cutscene_scenery_move_view_to_room(cue.name);
            break;
        case Cue::receives:
            // The arguments change places here: the function takes the object first, while the cue
            // has the room in name and the object in other.
            cutscene_scenery_move_object_to_room(cue.other, cue.name);
            break;
        case Cue::looks:
            cutscene_animation_show(object(), cue.other, cue.position);
            break;
        case Cue::looks_for_now:
            cutscene_animation_set(cue.name, cue.other, cue.position);
            break;
    }
}

using Cues = std::span<const Cue>;

/// Performs in every frame all cues whose tick has passed.
void perform_all(Cues cues, u32 ticks) {
    // No record is kept of what was done, so every passed cue is performed again in each frame.
    // When two cues touch the same thing, the one further down the table wins, whatever their
    // ticks.
    for (const Cue& cue : cues) {
        if (ticks > cue.tick) {
            perform(cue);
        }
    }
}

/// Whether a step of the timeline is due. It is taken by this.
bool take_step(u8 step, u32 tick, u32 ticks) {
    // A step needs both its tick and its turn. As timeline_step moves on by one when a step is
    // taken, a step cannot run twice or before its predecessor. The counter must be 0 when a
    // timeline begins.
    const bool is_due = ticks > tick && *timeline_step == step;
    if (is_due) {
        *timeline_step = static_cast<u8>(step + 1);
    }
    return is_due;
}

/// Performs each cue once. Those of the same tick are one step.
void perform_once(Cues cues, u32 ticks) {
    // Steps are numbered by counting groups of neighbouring cues with the same tick, so such cues
    // must stand together. In two_meetings the four cues of tick 90 are step 0 and the cue of 484
    // is step 1. At tick 91 step 0 is taken and timeline_step becomes 1; in the next frame step 0
    // no longer matches. If the clock jumps past both ticks, both steps run in one call, in order.
    u8 step = 0;
    for (std::size_t i = 0; i < cues.size(); ++step) {
        const u32 tick = cues[i].tick;
        // Asked once for the whole group, because a positive answer already advances
        // timeline_step; asked for each cue, it would let only the first of the group through.
        const bool is_due = take_step(step, tick, ticks);
        // The index moves on even when the group is not due, since the outer loop only counts
        // steps.
        for (; i < cues.size() && cues[i].tick == tick; ++i) {
            if (is_due) {
                perform(cues[i]);
            }
        }
    }
}

// ---- What happens when ----

constexpr Text changing_frame_name{0x207F18, "after"};  // frame that takes turns with changing_object_name

// Repeated in every frame, so the order of the rows matters. At tick 600 the object is switched on
// by the first row and off again by the third, which leaves it off with the frame drawn. From 725
// on the last row switches it on again, and from 768 on the frame is hidden. The row of 724 must
// stay below the one of 507.
constexpr Cue object_and_frame_take_turns[] = {
    {387, Cue::appears, changing_object_name},  {507, Cue::is_drawn, changing_frame_name},
    {507, Cue::vanishes, changing_object_name}, {767, Cue::is_hidden, changing_frame_name},
    {724, Cue::appears, changing_object_name},
};

constexpr Text first_middle_frame_name{0x20836C, "middle 1"};   // drawn from tick 350 to 509
constexpr Text second_middle_frame_name{0x208360, "middle 2"};  // drawn from tick 350 to 509
constexpr Text broken_object_name{0x208E04, "whole"};           // vanishes when the eight shards appear

// Also repeated in every frame. After tick 509 the middle frames are first drawn and then hidden
// again by later rows, so the hiding rows must stay below the drawing ones.
constexpr Cue breaking[] = {
    {350, Cue::goes_out, Text{0x20838C, "opening 1"}},
    {350, Cue::goes_out, Text{0x208E54, "opening 2"}},
    {350, Cue::is_drawn, first_middle_frame_name},
    {350, Cue::is_drawn, second_middle_frame_name},
    {392, Cue::appears, shards[0]},
    {392, Cue::appears, shards[1]},
    {392, Cue::appears, shards[2]},
    {392, Cue::appears, shards[3]},
    {392, Cue::appears, shards[4]},
    {392, Cue::appears, shards[5]},
    {392, Cue::appears, shards[6]},
    {392, Cue::appears, shards[7]},
    {392, Cue::vanishes, broken_object_name},
    {509, Cue::is_hidden, first_middle_frame_name},
    {509, Cue::is_hidden, second_middle_frame_name},
    {509, Cue::is_drawn, Text{0x208348, "closing 1"}},
    {509, Cue::is_drawn, Text{0x208330, "closing 2"}},
    {549, Cue::is_drawn, third_closing_frame_name},
    {549, Cue::is_drawn, fourth_closing_frame_name},
};

constexpr Text brief_object_name{0x207E88, "brief"};  // there from tick 257 to 303

// From tick 304 on both rows are performed in each frame, and the second one decides.
constexpr Cue brief_appearance[] = {
    {257, Cue::appears, brief_object_name},
    {303, Cue::vanishes, brief_object_name},
};

// The tick equals last_tick in flicker: at 105 the flicker group goes dark and, in the same frame,
// these objects come back. All rows share one tick and so form a single step.
constexpr Cue return_after_flicker[] = {
    {104, Cue::appears, hero_object_name},      {104, Cue::appears, first_companion_name},
    {104, Cue::appears, returning_objects[0]},  {104, Cue::appears, returning_objects[1]},
    {104, Cue::appears, returning_objects[2]},  {104, Cue::appears, returning_objects[3]},
    {104, Cue::appears, returning_objects[4]},  {104, Cue::appears, returning_objects[5]},
    {104, Cue::appears, returning_objects[6]},  {104, Cue::appears, returning_objects[7]},
    {104, Cue::appears, returning_objects[8]},  {104, Cue::appears, returning_objects[9]},
    {104, Cue::appears, returning_objects[10]}, {104, Cue::appears, returning_objects[11]},
    {104, Cue::appears, returning_objects[12]}, {104, Cue::appears, returning_objects[13]},
    {104, Cue::appears, returning_objects[14]}, {104, Cue::appears, returning_objects[15]},
    {104, Cue::appears, returning_objects[16]}, {104, Cue::appears, returning_objects[17]},
};

// Uses looks, so the old positions are not saved and the new expression stays when the saved ones
// are restored.
constexpr Cue change_of_face[] = {
    {1445, Cue::looks, expressive_object_name, expression_frame_name, 2},
    {1445, Cue::looks, expressive_object_name, second_expression_frame_name, 1},
};

constexpr Text gathering_room_name{0x200E6C, "r12"};  // room that view, hero and companions move to

constexpr Cue gathering[] = {
    {925, Cue::welcomes, gathering_room_name},
    {925, Cue::receives, gathering_room_name, hero_object_name},
    {925, Cue::receives, gathering_room_name, first_companion_name},
    {925, Cue::receives, gathering_room_name, second_companion_name},
};

// At 484 only the view moves on; the hero and the companions get no new room.
constexpr Cue two_meetings[] = {
    {90, Cue::welcomes, first_meeting_room_name},
    {90, Cue::receives, first_meeting_room_name, hero_object_name},
    {90, Cue::receives, first_meeting_room_name, first_companion_name},
    {90, Cue::receives, first_meeting_room_name, second_companion_name},
    {484, Cue::welcomes, second_meeting_room_name},
};

constexpr Text overlook_room_name{0x208DF0, "r20"};  // room that the view moves to

constexpr Cue overlook[] = {
    {249, Cue::welcomes, overlook_room_name},
};

constexpr Text replaced_object_name{0x207FEC, "loose ribbon"};  // vanishes at that moment

constexpr Cue replacement[] = {
    {1055, Cue::shows, first_companion_name, companion_frame_name},
    {1055, Cue::vanishes, replaced_object_name},
};

constexpr Cue arrival[] = {
    {659, Cue::appears, first_arriving_object_name},
    {659, Cue::appears, second_arriving_object_name},
};

// Every row has tick 165, so all the objects vanish in one step.
constexpr Cue clearance[] = {
    {165, Cue::vanishes, Text{0x208DD0, "gone1"}},
    {165, Cue::vanishes, Text{0x208DBC, "gone2"}},
    {165, Cue::vanishes, shards[0]},
    {165, Cue::vanishes, shards[1]},
    {165, Cue::vanishes, shards[2]},
    {165, Cue::vanishes, shards[3]},
    {165, Cue::vanishes, shards[4]},
    {165, Cue::vanishes, shards[5]},
    {165, Cue::vanishes, shards[6]},
    {165, Cue::vanishes, shards[7]},
    {165, Cue::vanishes, Text{0x208DB0, "gone3"}},
    {165, Cue::vanishes, Text{0x208DA4, "gone4"}},
    {165, Cue::vanishes, Text{0x208D98, "gone5"}},
    {165, Cue::vanishes, Text{0x208D8C, "gone6"}},
    {165, Cue::vanishes, Text{0x208D80, "gone7"}},
    {165, Cue::vanishes, Text{0x208D74, "gone8"}},
    {165, Cue::vanishes, Text{0x2080CC, "gone9"}},
    {165, Cue::vanishes, Text{0x2083A8, "gone10"}},
};

constexpr Cue one_cut[] = {
    {30, Cue::welcomes, first_cut_room_name},
    {180, Cue::welcomes, second_cut_room_name},
};

// Seven steps that switch back and forth between two rooms. They belong in a once list: repeated,
// they would run through all passed cuts again in every frame.
constexpr Cue many_cuts[] = {
    {60, Cue::welcomes, first_cut_room_name},  {360, Cue::welcomes, second_cut_room_name},
    {420, Cue::welcomes, first_cut_room_name}, {510, Cue::welcomes, second_cut_room_name},
    {540, Cue::welcomes, first_cut_room_name}, {660, Cue::welcomes, second_cut_room_name},
    {780, Cue::welcomes, first_cut_room_name},
};

constexpr Text first_changing_face_name{0x2081DC, "face 1"};   // object of cutscene 39 whose expression changes
constexpr Text second_changing_face_name{0x208CF4, "face 2"};  // object of cutscene 39 whose expression changes

// Four steps, at 675, 707, 736 and 783. The first face takes the positions 1, 0, 1, 3, while the
// second skips the step of 736 and goes 1, 0, 3.
constexpr Cue changing_faces[] = {
    {675, Cue::looks_for_now, first_changing_face_name, expression_frame_name, 1},
    {675, Cue::looks_for_now, second_changing_face_name, expression_frame_name, 1},
    {707, Cue::looks_for_now, first_changing_face_name, expression_frame_name, 0},
    {707, Cue::looks_for_now, second_changing_face_name, expression_frame_name, 0},
    {736, Cue::looks_for_now, first_changing_face_name, expression_frame_name, 1},
    {783, Cue::looks_for_now, first_changing_face_name, expression_frame_name, 3},
    {783, Cue::looks_for_now, second_changing_face_name, expression_frame_name, 3},
};

// ---- What takes more than cues ----

/// One frame replaces another, and an object stays beside the one that leads it.
void lead(u32 ticks) {
    constexpr Number beside{0x1FB5F8, 150}, above{0x1FABA8, 200};
    constexpr Number frame_change_tick{0x208FDC, 100};
    // Includes tick 100 itself, unlike the cues, which wait for the tick after. From then on the
    // visibility of both frames is set in each frame.
    if (ticks >= frame_change_tick) {
        for (const auto& [name, shows] : {std::pair{Text{0x208FCC, "late"}, true}, {Text{0x208FB8, "early"}, false}}) {
            if (const Ptr<SceneFrame> frame = scene_frame_find(level_root_frame(), name, own_parts_only)) {
                scene_frame_set_visible(frame, shows);
            }
        }
    }
    const Ptr<NamedObject> leader = named_object_find(Text{0x208FA8, "leader"});
    const Ptr<NamedObject> follower = named_object_find(Text{0x208C70, "follower"});
    if (leader && follower) {
        // The whole world matrix is copied, so the follower also turns with the leader. The offset
        // is added along the world axes: a leader at (10, 0, 5) puts the follower at (160, 200,
        // 5).
        Mat4 place = scene_frame_world(leader->frame);
        place.translation() += Vec3{beside, above, 0};
        scene_frame_place(follower->frame, place);
    }
}

void show_flicker_group(bool on) {
    constexpr u32 frames = 77;
    *flicker_group_is_on = on;
    for (u32 i = 0; i < frames; ++i) {
        // Numbers below ten get a leading zero, so the names run from flick00 to flick76.
        const GuestText name{format_message(Text{0x208F90, "flick%02d"}, i)};
        cutscene_scenery_show_frame(level_root_frame(), name, on);
    }
}

void flicker(u32 ticks) {
    constexpr u32 last_tick = 104;
    const bool flickers = ticks <= last_tick;
    // The flag limits the 77 searches by name to the frames in which the state changes, normally
    // one at the start and one at tick 105.
    if (flickers != *flicker_group_is_on) {
        show_flicker_group(flickers);
    }
    if (flickers) {
        swinging_point_set_update();
    }
}

void stop_animated_characters(u32 ticks) {
    // Runs once, at the first frame after tick 399. It uses step 0 of timeline_step, so this
    // timeline cannot have a once list as well.
    if (take_step(0, 399, ticks)) {
        animated_characters_stop(1);
    }
}

constexpr Ptr<Ptr<SceneFrame>> rising_frame{held<0x33FF0C>};
constexpr Ptr<f32> rising_frame_height{0x33FBC8};  // at which rising_frame stops

void raise_frame(u32 ticks) {
    const Ptr<SceneFrame> frame = *rising_frame;
    // Waits until tick 1115, and does nothing in a level that has no such frame.
    if (ticks <= 1114 || !frame) {
        return;
    }
    Mat4 place = scene_frame_world(frame);
    // The height is tested before the step, so the last step may end slightly above the limit. The
    // step is frame rate times frame time: 30 and 0.05 would raise the frame by 1.5. Once the
    // limit is reached the frame is left alone.
    if (place.translation().y < *rising_frame_height) {
        place.translation().y += (*current_episode)->camera->frame_rate * *effect_frame_time;
        scene_frame_place(frame, place);
    }
}

void calm_faces(u32 ticks) {
    // The three steps stand in the order of their numbers, so a clock that jumps past several
    // ticks still takes them in turn within one call. The faces are set through
    // cutscene_animation_set because step 1 relies on the saved positions.
    if (take_step(0, 899, ticks)) {
        cutscene_animation_set(Text{0x208D60, "calm face 1"}, expression_frame_name, 0);
        cutscene_animation_set(Text{0x208D50, "calm face 2"}, expression_frame_name, 0);
    }
    if (take_step(1, 963, ticks)) {
        cutscene_animation_restore_all();
    }
    if (take_step(2, 1082, ticks)) {
        for (const Ptr<char> name :
             {Text{0x208D3C, "late object 1"}, Text{0x208D28, "late object 2"}, Text{0x208D14, "late object 3"}}) {
            // The tick of 0 has no effect, because perform does not look at it; take_step has
            // already decided that the moment has come.
            perform({0, Cue::appears, name});
        }
    }
}

void fade(u32 ticks) {
    constexpr Number black_tick{0x1FABC0, 150}, picture_tick{0x200F88, 400};
    constexpr f32 seconds = 1;
    // A skipped cutscene starts neither of the two fades from here.
    if (*cutscene_is_skipped) {
        return;
    }
    if (ticks >= black_tick) {
        screen_fade_start_to_black(seconds);
    }
    // From tick 400 on both calls are made in every frame, the one to black first, so the request
    // for the picture is the last one.
    if (ticks >= picture_tick) {
        screen_fade_start_to_picture(seconds);
    }
}

void swing(u32 ticks) {
    swinging_point_set_update();
    // The points swing in every cutscene that uses this timeline, but the changing faces belong to
    // number 39 alone. That is why the cues are run here and not from the table.
    if (*current_cutscene == 39) {
        perform_once(changing_faces, ticks);
    }
}

// One row of the table below. Any of the three parts may be left empty, and
// cutscene_timeline_update goes through them in the order run, repeated, once.
struct Timeline {
    // Code address that stands for this timeline in timeline_entries; find_case selects the row by
    // it.
    u32 place;
    void (*run)(u32 ticks) = nullptr;  // in every frame
    Cues repeated{};                   // in every frame from their ticks on
    // Shares timeline_step with take_step, so a run function that takes steps itself must not be
    // combined with such a list; both would count from step 0.
    Cues once{};
};

// Has a row for each of the 20 entries of timeline_entries. Cutscenes whose cases lead to the same
// entry share a row, so a change to one may affect several cutscenes.
constexpr Timeline timelines[] = {
    {0xCFB44, lead},
    {0xCFC0A, nullptr, object_and_frame_take_turns},
    {0xCFCE2, flicker, {}, return_after_flicker},
    {0xCFF5A, nullptr, breaking},
    {0xD0287, stop_animated_characters},
    {0xD02C1, raise_frame, {}, change_of_face},
    {0xD03C9, nullptr, {}, gathering},
    {0xD0433, nullptr, {}, two_meetings},
    {0xD04C2, nullptr, {}, overlook},
    {0xD04FF, nullptr, brief_appearance},
    {0xD055B, nullptr, {}, replacement},
    {0xD05C6, nullptr, {}, arrival},
    {0xD060A, nullptr, {}, clearance},
    {0xD0812, calm_faces},
    {0xD08F1, fade},
    {0xD0961, nullptr, {}, one_cut},
    {0xD09C3, nullptr, {}, many_cuts},
    {0xD0A5E, [](u32 ticks) { cutscene_subtitles_update(ticks); }},
    {0xD0A77, swing},
    {0xD0B83},  // nothing
};

}  // namespace

constexpr Ptr<const u32> timeline_entries{0xD0B94};  // 20: code address of each timeline
constexpr Ptr<const u8> timeline_cases{0xD0BE4};     // 43: entry of timeline_entries for cutscenes 1 to 43

// Finds the timeline in two stages: the cutscene number picks a byte in timeline_cases, and that
// byte picks the address in timeline_entries that identifies the row.
GUEST_FUNCTION(sub_000CFAF0, cutscene_timeline_update);
void cutscene_timeline_update() {
    constexpr u32 cutscenes = 43;
    // The cast drops any fraction, so a clock of 387.9 still counts as tick 387.
    const u32 ticks = static_cast<u32>(static_cast<s32>(*cutscene_clock));
    // Comes before the check of the cutscene number, so pending lights start even when the
    // cutscene has no timeline. Clearing the flag makes this happen once per request.
    if (*cutscene_lights_pending) {
        cutscene_light_table_start();
        *cutscene_lights_pending = false;
    }
    // Unsigned arithmetic makes one comparison enough for both ends: 1 to 43 become 0 to 42, while
    // 0 and the -1 of an unknown name wrap around to huge values and are turned away.
    const u32 index = static_cast<u32>(*current_cutscene) - 1;
    if (index >= cutscenes) {
        return;
    }
    if (const Timeline* timeline = find_case(timelines, timeline_entries, timeline_cases[index])) {
        if (timeline->run) {
            timeline->run(ticks);
        }
        perform_all(timeline->repeated, ticks);
        perform_once(timeline->once, ticks);
    }
}

constexpr Array<const u16, 7> subtitle_ticks{0x21AD04};             // cutscene ticks at which the timed subtitles start
constexpr Array<const u16, 7> subtitle_ticks_language_5{0x21AD14};  // the same in language 5
// One text key of up to 32 bytes for each subtitle, under the same index as its start tick, voice
// and flag.
constexpr Array<char[32], 7> subtitle_keys{0x33FAE8};

// All seven subtitles are checked in each call, so several can start in the same frame when the
// clock has jumped; their captions are then shown in index order.
GUEST_FUNCTION(sub_000CFA80, cutscene_subtitles_update);
void cutscene_subtitles_update(u32 ticks) {
    constexpr u32 other_timing_language = 5;
    const Ptr<const u16> starts =
        game_text_get_language() == other_timing_language ? subtitle_ticks_language_5 : subtitle_ticks;
    for (int i = 0; i < subtitle_is_shown.size(); ++i) {
        // Due at the start tick itself, not one later as with the cues. The flag keeps a subtitle
        // from starting again in the following frames, so it must be false when the cutscene
        // begins.
        if (ticks < starts[i] || subtitle_is_shown[i]) {
            continue;
        }
        subtitle_is_shown[i] = true;
        // A subtitle without a voice still shows its caption.
        if (const Ptr<SoundVoice> voice = subtitle_voices[i]) {
            sound_voice_play(voice, 0);
        }
        caption_line_show(game_text_find(Ptr<char>::of(subtitle_keys[i][0])));
    }
}

constexpr Ptr<u32> cutscene_cycle_counter{0x33FF18};

// The counter runs from 0 to last and starts over: five values in cutscene 1, two in cutscenes 10
// and 40. In other cutscenes it keeps its value.
GUEST_FUNCTION(sub_000CE270, cutscene_cycle_counter_update);
void cutscene_cycle_counter_update() {
    u32 last;
    switch (*current_cutscene) {
        case 1:
            last = 4;
            break;
        case 10:
        case 40:
            last = 1;
            break;
        default:
            return;
    }
    // The counter is raised before it is compared, so last itself is still reached: in cutscene 1
    // a 3 becomes 4 and stays, and a 4 becomes 5 and is set to 0.
    if (++*cutscene_cycle_counter > last) {
        *cutscene_cycle_counter = 0;
    }
}

}  // namespace title
