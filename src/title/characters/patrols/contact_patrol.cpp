// Patrols that send an effect after the hero and catch him with it. Those with a path of one point stand guard there.
#include "title/characters/patrols/contact_patrol.h"

#include "hle/dsound/voice.h"
#include "title/actors/action_record.h"
#include "title/actors/actor_record.h"
#include "title/actors/character_model.h"
#include "title/actors/character_step.h"
#include "title/actors/hero_awareness.h"
#include "title/actors/hero_bearing.h"
#include "title/actors/standing_animation.h"
#include "title/camera/shot_camera.h"
#include "title/characters/action_steps.h"
#include "title/characters/patrols/patrol.h"
#include "title/characters/patrols/patrol_captions.h"
#include "title/characters/patrols/patrol_music.h"
#include "title/characters/patrols/patrol_path.h"
#include "title/characters/patrols/patrol_signals.h"
#include "title/effects/commanded_effect.h"
#include "title/effects/effect_list.h"
#include "title/hero/controller.h"
#include "title/hud/caption_line.h"
#include "title/level_files/object_type_file.h"
#include "title/maths/curve_path.h"
#include "title/maths/random_numbers.h"
#include "title/models/animation/anim_play_record.h"
#include "title/models/multi_part_model.h"
#include "title/models/multi_part_model_control.h"
#include "title/navigation/walker_record.h"
#include "title/objects/named_object_properties.h"
#include "title/objects/named_objects.h"
#include "title/rooms/room_table.h"
#include "title/scene/scene_frame.h"
#include "title/sound/speech.h"
#include "title/spells/effect_spawn.h"
#include "title/system/case_table.h"
#include "title/system/game_state.h"
#include "title/system/hero_state.h"
#include "title/system/text_compare.h"
#include "title/text/game_text.h"

namespace title {

namespace {

using Data = ContactPatrolData;

// Compares the file name in the character's definition, so all characters made from the same
// definition get the same answer, whatever they are called in the level.
bool has_name(Ptr<ActorRecord> character, Ptr<char> name) {
    return text_equals(character->definition->file_name, name);
}

// Gives null for an actor whose frame hangs on no other. Two such actors compare as equal in
// look_for_parents and so count as being in the same place.
Ptr<SceneFrame> parent_of(Ptr<ActorRecord> actor) {
    const Ptr<ParentLink> link = actor->frame->parent_link();
    return link ? link->frame : nullptr;
}

}  // namespace

// Prepares the action's data for a patrol that takes up its path. The flags of an earlier catch or
// launch are cleared, or contact_patrol_update would go straight to the catch. The knock-down flag
// lies outside this data, so entering clears it for whoever else uses it too.
GUEST_FUNCTION(sub_000A6F50, contact_patrol_enter);
void contact_patrol_enter(Ptr<ActorRecord> character, Ptr<ActionRecord> action) {
    constexpr Ptr<const u32> line_time_entries{0xA7108};
    constexpr Ptr<const u8> line_time_cases{0xA7114};
    constexpr Text unread_patrol_property{0x206D48, "patrol mark"};  // above 0.5 sets a flag that nothing reads
    constexpr Text special_patrol_name{0x1FAEE4, "patrol 3"};        // a patrol of this name has lines of its own
    patrol_music_add(character);
    Data& data = action->data<Data>();
    data.is_marked = named_object_number(character, unread_patrol_property, 0) > 0.5f;
    // A character without this effect part keeps the pointer that the data already had. The steps
    // below test data.effect for null before each use.
    if (const Ptr<EffectObject> effect = effect_part_find(character, Text{0x206D30, " effect"})) {
        data.effect = effect;
    }
    data.stands_still = action->path && action->path->point_count == 1;
    patrol_path_restart_contact_kind(character, action);
    patrol_begin(character, action, line_time_entries, line_time_cases);

    data.has_special_lines = has_name(character, special_patrol_name);
    data.alert_time = 0;
    data.has_launched = data.has_caught = *contact_has_knocked_down = false;
    data.has_second_voice = named_object_number(character, voice_property, 0) != 0;
}

namespace {

// ---- What it says ----

/// Whose lines it speaks.
enum Voice { special, second, first, silent };

// The special lines need both marks: without the second voice, has_special_lines changes nothing.
// The result is also the row in lines_of_voices and launch_lines, whose rows follow the order of
// the enum. For silent there is no row, so callers must test for it before they look anything up.
Voice voice_of(Ptr<ActorRecord> character, const Data& data) {
    if (data.has_second_voice) {
        return data.has_special_lines ? special : second;
    }
    const bool is_silent =
        has_name(character, Text{0x1FAE9C, "patrol 1"}) || has_name(character, Text{0x1FAEB8, "patrol 2"});
    return is_silent ? silent : first;
}

struct Lines {
    Ptr<char[32]> voices;
    Ptr<Ptr<char>> captions;
    u32 count;
    Ptr<const f32> choices = nullptr;  // to how many the image keeps the patrol; null: all
};
constexpr Number search_choices{0x2067E8, 9}, caught_choices{0x200FB4, 7};
/// By Voice and PatrolOccasion.
constexpr Lines lines_of_voices[][3] = {{{search_voices_special, search_captions_special, 3},
                                         {chase_voices_special, chase_captions_special, 2},
                                         {caught_voices_special, caught_captions_special, 3}},
                                        {{search_voices_second, search_captions_second, 9, search_choices},
                                         {chase_voices_second, chase_captions_second, 2},
                                         {caught_voices_second, caught_captions_second, 6}},
                                        {{search_voices_first, search_captions_first, 9, search_choices},
                                         {chase_voices_first, chase_captions_first, 2},
                                         {caught_voices_first, caught_captions_first, 7, caught_choices}}};

struct LaunchLine {
    Ptr<char> voice;
    Ptr<char> text_key;
};
constexpr LaunchLine launch_lines[] = {{launch_voice_special, Text{0x206D18, "launch text"}},
                                       {launch_voice_second, launch_key_second},
                                       {launch_voice_first, launch_key_first}};

// The right to speak is asked for first, and if it is refused nothing is said or noted. A silent
// patrol still takes its turn and notes null in place of a caption.
void say(const Patrol& patrol, PatrolOccasion occasion) {
    if (!patrol_take_word(patrol.character)) {
        return;
    }
    const Data& data = patrol.action->data<Data>();
    if (const Voice voice = voice_of(patrol.character, data); voice != silent) {
        const Lines& lines = lines_of_voices[voice][static_cast<std::size_t>(occasion)];
        const f64 choices = lines.choices ? *lines.choices : lines.count;
        const u32 line = std::min(static_cast<u32>(random_f32() * choices), lines.count - 1);
        caption_line_show(lines.captions[line]);
        speech_speak(patrol.character, Ptr<char>::of(lines.voices[line][0]));
        patrol_note_line(lines.captions[line]);
    } else {
        patrol_note_line(nullptr);
    }
}

// ---- What it does in its states ----

void walk(Patrol& patrol) {
    const Data& data = patrol.action->data<Data>();
    if (!data.stands_still) {
        patrol_keep_playing(patrol, CharacterModel::walk);
    } else if (patrol.character->models.last_played != character_model(*patrol.action, CharacterModel::stand).model) {
        action_play(*patrol.action, CharacterModel::stand, PlayMode::loop);
    }
    patrol_watch_from_path(patrol, !*hero_is_in_quiet_room);
    if (data.stands_still) {
        // A path of one point has nowhere to go, so the place on it is held at 0 in place of
        // taking a step.
        patrol.data().path_parameter = patrol.data().last_path_parameter = 0;
    } else {
        patrol_step_on_path(patrol);
    }
}

void begin(Patrol& patrol) {
    const Data& data = patrol.action->data<Data>();
    if (data.effect) {
        effect_object_command(data.effect, EffectCommand::stop, 10);
    }
    if (data.stands_still) {
        action_play(*patrol.action, CharacterModel::stand, PlayMode::loop);
    } else {
        patrol_set_off(patrol);
    }
    // The state is set before walk is called, so the first frame already watches for the hero, and
    // a change of state made by that watching is not overwritten.
    patrol.action->state = ActionState::contact_walking;
    walk(patrol);
}

/// Sends the effect off when the patrol has raised its arm, or at the end of the gesture, and chases on after that.
void launch(Patrol& patrol) {
    constexpr f32 speed = 1.5f;
    Data& data = patrol.action->data<Data>();
    const Ptr<MultiPartModel> shown = patrol.character->models.last_played;
    const bool has_raised_arm = multi_part_model_get_frame(shown) > patrol_launch_frame;
    // The second condition covers a gesture that ends before the launching frame was seen, for
    // instance after a long frame. Without it the patrol would wait in this state for ever.
    if (!data.has_launched && (has_raised_arm || !actor_is_animated(patrol.character))) {
        effect_spawn_set_aiming_entity(patrol.character);
        if (data.effect) {
            effect_object_launch_at_speed(data.effect, nullptr, patrol_catch_on_contact, patrol.action.address, speed);
        }
        data.has_launched = true;
    }
    if (data.has_launched && !actor_is_animated(patrol.character)) {
        data.has_launched = false;
        if (data.effect) {
            effect_object_command(data.effect, EffectCommand::stop, 1);
        }
        patrol.action->state = ActionState::contact_chase_start;
    }
}

void turn(Patrol& patrol) {
    constexpr u8 launches = 1, idles_after_return = 0, idles_after_search = 2;
    const ActionRecord& action = *patrol.action;
    // If it is the hero who stands in the way, the patrol casts at once and does not finish its
    // turn. The walker is read without a null check, so this state needs an action that has one.
    if (action.walker->blocker == *hero_actor) {
        return patrol_effect_start(patrol.character, patrol.action);
    }
    if (!patrol_turn(patrol)) {
        return;
    }
    if (action.after_turn == launches) {
        patrol_effect_start(patrol.character, patrol.action);
    } else if ((action.after_turn == idles_after_return || action.after_turn == idles_after_search) &&
               standing_animation_start(patrol.character, patrol.action, 0)) {
        patrol.action->state = ActionState::contact_idling;
    }
}

// Distances are compared as squares: 250000 stands for 500 units, so a hero 400 units away
// (160000) is near enough and one at 600 (360000) is not. A cosine above 0.3 admits him up to
// about 72 degrees to either side of the third axis of the patrol's frame. A riding hero is never
// a target.
bool can_hit_hero(const Patrol& patrol) {
    constexpr Number reach_squared{0x205B40, 250000}, least_cosine{0x1FB5FC, 0.3};
    const Vec3 to_hero = patrol.hero - patrol.action->position;
    return hero_controller_get()->state != HeroState::riding && length_squared(to_hero) < reach_squared &&
           dot(normalised(to_hero), scene_frame_world(patrol.character->frame).axis(2)) > least_cosine;
}

/// A patrol that can cast does so as soon as the hero is near, and goes to look where he was when he is out of sight.
void aim(Patrol& patrol) {
    // A hero who is in sight but too far off or too far to the side changes nothing here, and the
    // chase goes on. The same holds for one out of sight in the quiet room.
    const bool is_in_sight = patrol.action->sight_time > 0;
    if (is_in_sight && can_hit_hero(patrol)) {
        patrol_effect_start(patrol.character, patrol.action);
    } else if (!is_in_sight && !*hero_is_in_quiet_room) {
        *contact_alert_point = hero_position();
        patrol.action->state = ActionState::contact_alerted;
    }
}

void chase(Patrol& patrol) {
    ActionRecord& action = *patrol.action;
    if (shot_camera_is_running()) {
        action.state = ActionState::contact_return_start;
        return;
    }
    // Having a model for the launch is what marks a patrol as able to cast. Others skip aim
    // altogether and only run after the hero. After aim the walker still takes its step in this
    // frame.
    if (character_model(action, CharacterModel::launch).model) {
        aim(patrol);
    }
    patrol_keep_up(patrol);
    switch (character_step_walker(patrol.character, patrol.action, action.walker, 0)) {
        case WalkerRecord::out_of_time:
        case WalkerRecord::arrived:
            // Reaching the end of the way and running out of time are treated alike: a new way to
            // the hero is planned, and only if that fails does the patrol turn back.
            if (!patrol_plan_chase(patrol)) {
                action.state = ActionState::contact_return_start;
            }
            break;
        case WalkerRecord::blocked:
            action_turn_away(*patrol.action, 1);
            break;
    }
}

void plan_return(Patrol& patrol) {
    const Data& data = patrol.action->data<Data>();
    const Vec2 facing{data.facing.x, data.facing.z};
    // A guard with a one-point path must also end up facing its set direction, so that direction
    // goes along as x and z. Patrols that walk a path pass null.
    patrol_plan_return(patrol, data.stands_still ? &facing : nullptr);
}

void walk_back(Patrol& patrol) {
    patrol_return(patrol, !*hero_is_in_quiet_room);
}

void knock_down(Patrol& patrol) {
    constexpr Number frame{0x206D5C, 150};
    if (patrol_knock_down(patrol, frame, contact_has_knocked_down) && patrol.action->data<Data>().stands_still) {
        character_model_attach_variant(patrol.character, patrol.action);
    }
}

void triumph(Patrol& patrol) {
    action_play(*patrol.action, CharacterModel::catch_hero, PlayMode::once);
    // The state must change here, because contact_patrol_update sends a patrol with has_caught set
    // back to contact_caught from every state but this one. Otherwise the animation and the spoken
    // line would start again on each frame.
    patrol.action->state = ActionState::contact_knocking_down;
    say(patrol, PatrolOccasion::caught);
    knock_down(patrol);
}

constexpr PatrolStep steps[] = {
    {0xA7381, ActionState::contact_start, begin},
    {0xA7418, ActionState::contact_walking, walk},
    {0xA79AB, ActionState::contact_idling, patrol_idle},
    {0xA76F2, ActionState::contact_alerted, patrol_go_to_look},
    {0xA78E3, ActionState::contact_investigating, patrol_investigate},
    {0xA7B05, ActionState::turning, turn},
    {0xA7C01, ActionState::contact_chase_start, patrol_start_chase},
    {0xA7DE2, ActionState::contact_chasing, chase},
    {0xA7653, ActionState::contact_effect, launch},
    {0xA80D2, ActionState::contact_return_start, plan_return},
    {0xA836A, ActionState::contact_returning, walk_back},
    {0xA860A, ActionState::contact_caught, triumph},
    {0xA873C, ActionState::contact_knocking_down, knock_down},
    {0xA879E, ActionState::contact_rejoining, patrol_rejoin},
    {0xA87FD, {}, [](Patrol&) {}},  // all others
};

// The state is turned into an offset from contact_start. One that lies before it wraps to a very
// large unsigned number, far beyond the 110 entries, and does not become a negative index.
const PatrolStep* find_step(ActionState state) {
    constexpr Ptr<const u32> places{0xA88BC};
    constexpr Array<const u8, 110> places_of_states{0xA88F8};
    return find_case(steps, places, places_of_states, static_cast<u32>(state - ActionState::contact_start));
}

// Tells the patrol functions that are shared between kinds which states this kind uses and how it
// speaks. A step such as patrol_idle or patrol_rejoin, which stands directly in the table of
// steps, can thus work without knowing the contact states by name.
constexpr PatrolKind contact_kind{.walking = ActionState::contact_walking,
                                  .idling = ActionState::contact_idling,
                                  .chase_start = ActionState::contact_chase_start,
                                  .chasing = ActionState::contact_chasing,
                                  .return_start = ActionState::contact_return_start,
                                  .returning = ActionState::contact_returning,
                                  .alerted = ActionState::contact_alerted,
                                  .investigating = ActionState::contact_investigating,
                                  .rejoining = ActionState::contact_rejoining,
                                  .alert_point = contact_alert_point,
                                  .say = say,
                                  .find_step = find_step};

/// The patrol does not notice a hero who is elsewhere, say in another room.
void look_for_parents(Patrol& patrol) {
    // While the hero is in this room, patrols do not go where they heard him.
    constexpr Text quiet_room_name{0x200EE4, "quiet"};
    *hero_parent_frame = parent_of(*hero_actor);
    const Ptr<RoomRecord> quiet_room = room_find_by_name(quiet_room_name);
    *hero_is_in_quiet_room = quiet_room && quiet_room->frame == *hero_parent_frame;
    if (*hero_parent_frame == parent_of(patrol.character)) {
        return;
    }
    // What was heard is forgotten as well as ignored: the count starts again from 0, so noises
    // from elsewhere do not add up until the hero comes in. Only the flags for hearing and for
    // being ahead are removed; the rest of the awareness stays.
    if (patrol.awareness & AwarenessFlag::heard) {
        patrol.data().heard_count = 0;
    }
    patrol.awareness &= ~(AwarenessFlag::heard | AwarenessFlag::ahead);
}

}  // namespace

GUEST_FUNCTION(sub_000A7120, contact_patrol_update);
void contact_patrol_update(Ptr<ActorRecord> character, Ptr<ActionRecord> action) {
    Data& data = action->data<Data>();
    // The catch takes precedence over whatever the patrol was doing, since has_caught is tested
    // before the step is chosen. The flag has to be cleared before the state leaves
    // contact_knocking_down, or the catch would begin anew.
    if (data.has_caught && action->state != ActionState::contact_knocking_down) {
        action->state = ActionState::contact_caught;
    }

    Patrol patrol{contact_kind, character, action,
                  hero_awareness_flags(character, action->awareness, action->lunge_range), actor_position(*hero_actor)};
    // This must run before patrol_act, because the steps read hero_is_in_quiet_room and the
    // awareness flags that it corrects.
    look_for_parents(patrol);
    patrol_act(patrol, data.alert_time);
}

// Begins the cast that launch then carries through: the state leads there, and the animation
// played here is the one whose frames it watches. Called from turn and aim, it does its visible
// part in any case, and only the spoken line may be left out.
GUEST_FUNCTION(sub_000A6D00, patrol_effect_start);
void patrol_effect_start(Ptr<ActorRecord> character, Ptr<ActionRecord> action) {
    action->state = ActionState::contact_effect;
    character_model_play(character_model(*action, CharacterModel::launch), PlayMode::once, 0.2f);
    Data& data = action->data<Data>();
    if (data.effect) {
        effect_object_command(data.effect, EffectCommand::start, 1);
    }
    // Once the hero is caught, the launch is silent. Since that is tested first, patrol_take_word
    // is not called then, and no turn to speak is used up.
    if (*hero_is_caught || !patrol_take_word(character)) {
        return;
    }
    if (const Voice voice = voice_of(character, data); voice != silent) {
        const Ptr<char> caption = game_text_find(launch_lines[voice].text_key);
        speech_speak(character, launch_lines[voice].voice);
        caption_line_show(caption);
        patrol_note_line(caption);
    } else {
        patrol_note_line(nullptr);
    }
}

}  // namespace title
