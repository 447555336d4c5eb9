// Lets frames of the scene carry sounds.
#include "title/sound/sound_emitter.h"

#include <string>

#include "title/files/data_file_buffer.h"
#include "title/files/file_path.h"
#include "title/files/resource_loader.h"
#include "title/sound/sound_manager.h"
#include "title/sound/sound_voice.h"
#include "title/sound/wave_file.h"
#include "title/system/frame_clock.h"
#include "title/system/heap.h"
#include "title/system/list_records.h"

namespace title {

namespace {

// Plays sounds from scene frames: an emitter waits in the idle list and is in the playing list
// while its voice is in use, and move_to switches it. A file is attached to its slot first;
// sound_emitter_start then makes a voice from the loaded sample and gives it the settings stored
// in the emitter. sound_emitter_update_all moves the voices along with their frames and stops
// those that have ended. Stopping destroys the voice but keeps the file, so the emitter can start
// again. sound_emitter_register has to run before the first emitter is created, as it sets up the
// node type and both lists.
void move_to(Ptr<ListHead> list, Ptr<SoundEmitterObject> emitter) {
    ListNode& link = emitter->link;
    // One link serves both lists, so the emitter has to leave the old one before it enters the new
    // one.
    list_node_unlink(link);
    list_node_insert(*list, link, emitter);
}

void drop_voice(SoundEmitterSlot& slot) {
    if (slot.voice) {
        sound_voice_destroy(slot.voice);
        slot.voice = nullptr;
    }
}

void drop_file(Ptr<SoundEmitterObject> emitter, SoundEmitterSlot& slot) {
    if (slot.file) {
        // The two kinds of reference are given back by different calls; the emitter's flag tells
        // which kind its file is.
        if (emitter->flags & SoundEmitterObject::has_idle_file) {
            resource_release_idle(slot.file);
        } else {
            resource_release(slot.file);
        }
        slot.file = nullptr;
    }
    // Forgets the rate of the dropped sound. Otherwise a next sound that is still loading when it
    // is attached would later start at the old rate.
    emitter->frequency = SoundEmitterObject::own_frequency;
}

/// How a frame moved in this tick, in units a second: backwards, as the sound manager wants it.
Vec3 velocity_of(Ptr<SceneFrame> frame) {
    // With an older stamp the two matrices do not describe this tick, and a jump is no movement:
    // both count as standing still.
    if (frame->stamp != *frame_stamp || scene_frame_has_jumped(*frame)) {
        return {};
    }
    const Mat4 &now = frame->worlds[frame->current], &before = frame->worlds[frame->current ^ 1];
    // From x = 1 to x = 1.5 at a tick rate of 60 this gives (1 - 1.5) * 60 = -30.
    return (before.translation() - now.translation()) * *tick_rate;
}

/// Gives the emitter a voice for its sound; false while that is not loaded.
bool make_voice(Ptr<SoundEmitterObject> emitter) {
    SoundEmitterSlot& slot = emitter->slots[0];
    // A voice that is still there is used again. Its kind, 3D or 2D, is fixed here, so a later
    // change of heard_everywhere needs a new voice.
    if (!slot.voice) {
        if (const ResourceUse<SoundSample> sample(slot.file); sample) {
            slot.voice = emitter->is_positional() ? sound_voice_create_3d(sample, 1) : sound_voice_create_2d(sample, 1);
        }
    }
    return slot.voice != nullptr;
}

/// Loads the sound from a data file; null when there is none.
Ptr<SoundSample> load_compiled(Ptr<char> name) {
    const Ptr<DataFileBuffer> file = data_file_buffer_open(name);
    const Ptr<SoundSample> sample = file ? sound_sample_load(file) : nullptr;
    // The sample holds its own copy of the data, so the file can be closed at once.
    data_file_buffer_close(file);
    return sample;
}

Ptr<SoundSample> load_wave(Ptr<char> name) {
    // Only the reading happens under TemporaryMemory. The scope ends with the lambda, before the
    // sample is allocated, because the sample has to outlive the wave.
    const Ptr<WaveInfo> wave = [&] {
        const TemporaryMemory temporary;
        return wave_file_load(name);
    }();
    const Ptr<SoundSample> sample = wave ? sound_sample_create(wave.as<SoundSampleSource>()) : nullptr;
    wave_file_free(wave);
    return sample;
}

}  // namespace

constexpr Ptr<u32> sound_emitter_use_count{0x373CD4};

GUEST_FUNCTION(sub_0017F640, sound_emitter_register);
void sound_emitter_register() {
    // Only the call that finds 0 does the work. Emptying the list heads again later would lose the
    // emitters in them.
    if ((*sound_emitter_use_count)++ == 0) {
        resource_cache_start();
        sound_manager_start();
        NodeType type{};
        type.destroy = sound_emitter_destroy;
        *sound_emitter_node_type = node_type_register(type);
        resource_type_register(Text{0x20FDE0, "wav"}, sound_emitter_load_file, sound_emitter_release_file);
        idle_sound_emitters->first = playing_sound_emitters->first = nullptr;
    }
}

GUEST_FUNCTION(sub_0017EE30, sound_emitter_load_file);
Ptr<SoundSample> sound_emitter_load_file(Ptr<char> file_name) {
    constexpr std::size_t ending_length = 3, name_limit = 256;
    std::string name = file_name.get();
    if (name.size() >= ending_length) {
        // Replaces the last three characters, whatever they are: "door.wav" becomes "door.wavc". A
        // result of 256 characters or more gives no sound at all; a name shorter than three goes
        // straight to load_wave.
        name.replace(name.size() - ending_length, ending_length, Text{0x20FDD8, "wavc"}.get());
        if (name.size() >= name_limit) {
            return nullptr;
        }
        if (const GuestText compiled(name); file_path_exists(compiled)) {
            return load_compiled(compiled);
        }
    }
    return load_wave(file_name);
}

GUEST_FUNCTION(sub_0017EF20, sound_emitter_release_file);
void sound_emitter_release_file(Ptr<char>, Ptr<SoundSample> sample) {
    sound_sample_destroy(sample);
}

GUEST_FUNCTION(sub_0017EF30, sound_emitter_create);
Ptr<SoundEmitterObject> sound_emitter_create(Ptr<char> name) {
    const auto emitter =
        scene_frame_create(name, *sound_emitter_node_type, sizeof(SoundEmitterObject)).as<SoundEmitterObject>();
    if (emitter) {
        emitter->volume = 1;
        emitter->frequency = SoundEmitterObject::own_frequency;
        // From here on the emitter is in one of the two lists until it is destroyed.
        move_to(idle_sound_emitters, emitter);
    }
    return emitter;
}

GUEST_FUNCTION(sub_0017F530, sound_emitter_destroy);
void sound_emitter_destroy(Ptr<SoundEmitterObject> emitter) {
    sound_emitter_release_slot(emitter, 0);
    // Unlinks directly, since sound_emitter_stop would put the dying emitter back into the idle
    // list.
    list_node_unlink(emitter->link);
}

GUEST_FUNCTION(sub_0017F5D0, sound_emitter_attach);
// Expects an empty slot: the file reference is overwritten, so an earlier one has to be released
// first. If the file is still loading, the frequency stays as it is and sound_emitter_start looks
// it up.
void sound_emitter_attach(Ptr<SoundEmitterObject> emitter, u32 slot_index, const SoundDef& definition) {
    SoundEmitterSlot& slot = emitter->slots[slot_index];
    slot.file = resource_acquire(definition.file_name);
    slot.gain = definition.gain;
    slot.minimum_distance = definition.minimum_distance;
    slot.maximum_distance = definition.maximum_distance;
    if (const ResourceUse<SoundSample> sample(slot.file); sample) {
        emitter->frequency = static_cast<s32>(sample->sample_rate);
    }
}

GUEST_FUNCTION(sub_0017EF90, sound_emitter_release_slot);
void sound_emitter_release_slot(Ptr<SoundEmitterObject> emitter, u32 slot_index) {
    SoundEmitterSlot& slot = emitter->slots[slot_index];
    // The voice was made from the file's sample, so it has to go before the file is given back.
    drop_voice(slot);
    drop_file(emitter, slot);
}

GUEST_FUNCTION(sub_0017F1F0, sound_emitter_start);
void sound_emitter_start(Ptr<SoundEmitterObject> emitter, bool loop) {
    SoundEmitterSlot& slot = emitter->slots[0];
    // Without a loaded file the call has no effect and is not remembered, so the caller has to try
    // again later.
    if (!slot.file || !make_voice(emitter)) {
        return;
    }
    const Ptr<SoundVoice> voice = slot.voice;
    if (emitter->is_positional()) {
        sound_voice_set_distances(voice, slot.minimum_distance, slot.maximum_distance);
        sound_voice_set_alternate_bins(voice, emitter->sound_flags & SoundEmitterObject::other_speakers);
        sound_voice_set_doppler(voice, emitter->doppler_scale);
        // Places the voice before it plays, so that its first moment is already heard from the
        // right spot.
        sound_emitter_place_voice(emitter, 0);
    }
    sound_voice_set_volume(voice, emitter->volume * slot.gain);
    sound_voice_set_group(voice, emitter->group);
    // Stores the sample's rate in place of own_frequency, so that later calls need not look at the
    // file.
    emitter->frequency = sound_emitter_get_frequency(emitter);
    if (emitter->frequency != SoundEmitterObject::own_frequency) {
        sound_voice_set_frequency(voice, static_cast<u32>(emitter->frequency));
    }
    sound_voice_play(voice, loop);
    move_to(playing_sound_emitters, emitter);
}

GUEST_FUNCTION(sub_0017F380, sound_emitter_stop);
void sound_emitter_stop(Ptr<SoundEmitterObject> emitter) {
    drop_voice(emitter->slots[0]);
    move_to(idle_sound_emitters, emitter);
}

GUEST_FUNCTION(sub_0017F360, sound_emitter_pause);
void sound_emitter_pause(Ptr<SoundEmitterObject> emitter, bool pause) {
    if (const Ptr<SoundVoice> voice = emitter->slots[0].voice) {
        sound_voice_pause(voice, pause);
    }
}

GUEST_FUNCTION(sub_0017F3D0, sound_emitter_get_status);
u32 sound_emitter_get_status(Ptr<SoundEmitterObject> emitter) {
    const Ptr<SoundVoice> voice = emitter->slots[0].voice;
    return voice ? sound_voice_get_state(voice) : SoundVoice::idle;
}

bool sound_emitter_is_heard(Ptr<SoundEmitterObject> emitter) {
    const Ptr<SoundVoice> voice = emitter->slots[0].voice;
    // Without a voice the status is idle, so the test of the status has to come first: it keeps a
    // null voice from being read.
    return sound_emitter_get_status(emitter) != SoundVoice::idle && (voice->has_buffer || voice->loops);
}

GUEST_FUNCTION(sub_0017F410, sound_emitter_update_all);
void sound_emitter_update_all(Ptr<SceneFrame> listener) {
    // Without a listener the matrix and velocity of the last one stay in force.
    if (listener) {
        sound_listener_set_matrix(scene_frame_world(listener));
        sound_listener_set_velocity(velocity_of(listener));
    }
    for (const Ptr<SoundEmitterObject> emitter : records<SoundEmitterObject>(*playing_sound_emitters)) {
        // A paused voice is not idle, so it keeps its place in the list and still follows its
        // frame.
        if (sound_emitter_get_status(emitter) != SoundVoice::idle) {
            sound_emitter_place_voice(emitter, 0);
        } else {
            // Moves the emitter to the other list in the middle of the walk, so the walk must not
            // go on from this emitter's link.
            sound_emitter_stop(emitter);
        }
    }
}

GUEST_FUNCTION(sub_0017F130, sound_emitter_place_voice);
// The slot needs a voice. Both callers see to that: one has just made it, the other has found it
// not idle.
void sound_emitter_place_voice(Ptr<SoundEmitterObject> emitter, u32 slot_index) {
    if (emitter->is_positional()) {
        const Ptr<SoundVoice> voice = emitter->slots[slot_index].voice;
        const Mat4& world = scene_frame_world(emitter);
        sound_voice_set_facing(voice, world.axis(2));
        sound_voice_set_position(voice, world.translation());
        sound_voice_set_velocity(voice, velocity_of(emitter));
    }
}

GUEST_FUNCTION(sub_0017F080, sound_emitter_get_frequency);
s32 sound_emitter_get_frequency(Ptr<SoundEmitterObject> emitter) {
    if (emitter->frequency == SoundEmitterObject::own_frequency) {
        if (const ResourceUse<SoundSample> sample(emitter->slots[0].file); sample) {
            return static_cast<s32>(sample->sample_rate);
        }
    }
    return emitter->frequency;
}

GUEST_FUNCTION(sub_0017F040, sound_emitter_set_volume);
void sound_emitter_set_volume(Ptr<SoundEmitterObject> emitter, f32 volume) {
    // Kept without the gain, for the next voice. With a gain of 0.8, a volume of 0.5 reaches the
    // voice as 0.4.
    emitter->volume = volume;
    if (const SoundEmitterSlot& slot = emitter->slots[0]; slot.voice) {
        sound_voice_set_volume(slot.voice, slot.gain * volume);
    }
}

GUEST_FUNCTION(sub_0017F010, sound_emitter_set_group);
void sound_emitter_set_group(Ptr<SoundEmitterObject> emitter, Ptr<SoundGroup> group) {
    // Stored even without a voice, since sound_emitter_start hands it to the next one.
    emitter->group = group;
    if (const Ptr<SoundVoice> voice = emitter->slots[0].voice) {
        sound_voice_set_group(voice, group);
    }
}

GUEST_FUNCTION(sub_0017F0F0, sound_emitter_set_mix_flag);
void sound_emitter_set_mix_flag(Ptr<SoundEmitterObject> emitter, bool on) {
    constexpr u32 flag = SoundEmitterObject::other_speakers;
    emitter->sound_flags = on ? emitter->sound_flags | flag : emitter->sound_flags & ~flag;
    if (const Ptr<SoundVoice> voice = emitter->slots[0].voice) {
        sound_voice_set_alternate_bins(voice, on);
    }
}

GUEST_FUNCTION(sub_0017F510, sound_emitter_set_mode);
// Has to come before sound_emitter_register to affect the setup, because sound_manager_start looks
// at the mode when it first runs.
void sound_emitter_set_mode(u32 mode) {
    *sound_emitter_mode = mode;
    sound_manager_set_mode(static_cast<s32>(mode));
}

constexpr Ptr<u32> sound_emitter_engine_word{0x373CD8};  // 25 from the game's start on; nothing reads it

GUEST_FUNCTION(sub_0017F000, sound_emitter_set_engine_word);
void sound_emitter_set_engine_word(u32 value) {
    *sound_emitter_engine_word = value;
}

}  // namespace title
