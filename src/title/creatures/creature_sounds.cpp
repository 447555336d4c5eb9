// Fades out the sounds of objects, and starts sounds at set frames of an animation.
#include "title/creatures/creature_sounds.h"

#include <algorithm>
#include <iterator>

#include "title/actors/actor_record.h"
#include "title/actors/behaviour_state.h"
#include "title/level_files/object_type_file.h"
#include "title/models/animation/anim_play_record.h"
#include "title/models/multi_part_model.h"
#include "title/models/multi_part_model_control.h"
#include "title/objects/named_object_parts.h"
#include "title/objects/named_object_properties.h"
#include "title/objects/named_objects.h"
#include "title/sound/object_sound.h"
#include "title/system/game_state.h"

namespace title {

// Keeps two independent pieces of state: a pool of five fades and one timed animation. A fade
// records the gain of an object's sound parts, scales it down from frame to frame, then detaches
// the sounds and frees its slot. The timed part plays an animation once and attaches up to three
// sounds as its frame passes set values. In both, a null object marks the state as free.
GUEST_FUNCTION(sub_000653F0, creature_sounds_fade_start);
void creature_sounds_fade_start(Ptr<NamedObject> object, f32 duration) {
    const auto fade = std::ranges::find_if(sound_fades, [](const SoundFade& slot) { return !slot.object; });
    // Nothing happens when no slot is free, the object is null or it is already fading. A second
    // fade would record gains that the first has lowered.
    if (fade == sound_fades.end() || !object || std::ranges::count(sound_fades, object, &SoundFade::object)) {
        return;
    }
    if (object->kind == NamedObject::actor) {
        behaviour_state_set(object.as<ActorRecord>(), Behaviour::none);
    }
    *fade = {.object = object, .duration = duration};
    FadingSound* next = fade->sounds;
    for (const TypeChild& child : items(object->definition->children, object->definition->child_count)) {
        const Ptr<NamedObject> part = named_object_find_part(object, child.name);
        // Sounds beyond the thirtieth find no room in the slot and keep their gain.
        if (part && part->kind == NamedObject::sound && next != std::end(fade->sounds)) {
            const auto sound = part.as<ObjectSound>();
            *next++ = {sound, sound->sound.gain};
        }
    }
}

/// True while a sound of the fade can still be heard.
static bool lower(SoundFade& fade) {
    constexpr Number least_gain{0x204C64, 0.001};
    fade.time += *frame_duration;
    // After 1 of 4 seconds the share is 0.75. Past the end the quotient turns negative, and the
    // maximum holds it at 0.
    const f32 share = std::max((fade.duration - fade.time) / fade.duration, 0.0f);
    const bool is_audible = !(share < least_gain);
    bool goes_on = false;
    for (const FadingSound& fading : fade.sounds) {
        if (!fading.sound) {
            break;
        }
        if (is_audible) {
            fading.sound->sound.gain = share * fading.start_gain;
            goes_on = true;
        } else {
            object_sound_detach(fading.sound);
            fading.sound->sound.gain = fading.start_gain;  // it may sound again
        }
    }
    // An object without sound parts gives false at once, so its slot is freed at the first update.
    return goes_on;
}

GUEST_FUNCTION(sub_000654B0, creature_sounds_fade_update);
void creature_sounds_fade_update() {
    for (SoundFade& fade : sound_fades) {
        if (fade.object && !lower(fade)) {
            fade = {};
        }
    }
}

GUEST_FUNCTION(sub_00065580, creature_sounds_timed_start);
void creature_sounds_timed_start(Ptr<NamedObject> object) {
    constexpr f32 rate = 24, blend = 0.2f;
    const auto frames = named_object_get_property(object, Text{0x204C68, "sound frames"}).as<f32>();
    if (!frames) {
        return;
    }
    *timed_sounds = {.object = object, .start_frames = {frames[0], frames[1], frames[2]}};
    multi_part_def_swap_and_play_whole(object->models, PlayMode::once, rate, blend);
}

GUEST_FUNCTION(sub_000655F0, creature_sounds_timed_update);
void creature_sounds_timed_update() {
    constexpr Ptr<char> suffixes[] = {Text{0x204C88, "sound 1"}, Text{0x204C80, "sound 2"}, Text{0x204C78, "sound 3"}};
    TimedSounds& timed = *timed_sounds;
    MultiPartModelDef& models = timed.object->models;
    const u8 next = timed.started_count;
    if (next < std::size(suffixes)) {
        if (multi_part_def_get_frame(models) > timed.start_frames[next]) {
            // Counted even if the object lacks this part, so that a missing sound does not hold up
            // the later ones. One call begins at most one sound.
            ++timed.started_count;
            if (const Ptr<NamedObject> sound = named_object_find_part(timed.object, suffixes[next])) {
                object_sound_attach(sound.as<ObjectSound>());
            }
        }
    } else if (next == std::size(suffixes) && !multi_part_def_is_playing(models)) {
        // Reached only after three counted sounds, and once the animation has ended.
        timed = {};
    }
}

void creature_sounds_forget() {
    std::ranges::fill(sound_fades, SoundFade{});
    *timed_sounds = {};
}

}  // namespace title
