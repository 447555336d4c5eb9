// Lets objects of a level carry a sound that is heard from where they are.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/scene/scene_frame.h"
#include "title/system/linked_list.h"

namespace title {

/// File name, gain and distances of a sound emitter.
struct SoundDef {
    Ptr<char> file_name;
    f32 gain;  // 1 is full
    f32 minimum_distance;
    f32 maximum_distance;
};
static_assert(sizeof(SoundDef) == 16);

/// Sound that an emitter carries, with its voice.
struct SoundEmitterSlot {
    Ptr<ResourceRecord> file;  // with a SoundSample; null: none
    Ptr<SoundVoice> voice;     // null while nothing plays
    f32 gain;
    f32 minimum_distance;
    f32 maximum_distance;
};
static_assert(sizeof(SoundEmitterSlot) == 20);

/// Scene frame that carries a sound.
struct SoundEmitterObject : SceneFrame {
    enum Flag : u32 {
        other_speakers = 0x1,
        heard_everywhere = 0x2,
    };
    static constexpr u16 has_idle_file = 0x4000;  // in flags: gives its file back as an idle reference
    static constexpr s32 own_frequency = -1;

    ListNode link;  // among the idle or the playing emitters
    SoundEmitterSlot slots[1];
    f32 volume;     // multiplied by the sound's gain
    s32 frequency;  // in Hz, or own_frequency of the sound
    u32 sound_flags;
    f32 doppler_scale;      // 0: none
    Ptr<SoundGroup> group;  // null: none
    u8 unknown_276[12];

    bool is_positional() const { return !(sound_flags & heard_everywhere); }
};
static_assert(sizeof(SoundEmitterObject) == 288);

/// Resource loader: reads the pre-converted sound beside the named file when it exists, else the sound file itself.
Ptr<SoundSample> sound_emitter_load_file(Ptr<char> file_name);

/// Resource release of the sound file kind: frees the sound data; the name is not used.
void sound_emitter_release_file(Ptr<char> name, Ptr<SoundSample> sample);

/// Makes a frame of the scene that can carry a sound.
Ptr<SoundEmitterObject> sound_emitter_create(Ptr<char> name);

/// Stops the sound and gives it back.
void sound_emitter_release_slot(Ptr<SoundEmitterObject> emitter, u32 slot);

/// Notes a number that nothing reads.
void sound_emitter_set_engine_word(u32 value);

/// Puts an emitter, and its voice if it has one, into a sound group.
void sound_emitter_set_group(Ptr<SoundEmitterObject> emitter, Ptr<SoundGroup> group);

/// Sets the volume of an emitter and, times the sound's gain, of its voice.
void sound_emitter_set_volume(Ptr<SoundEmitterObject> emitter, f32 volume);

/// Returns the emitter's own frequency, else that of its sound data, else -1.
s32 sound_emitter_get_frequency(Ptr<SoundEmitterObject> emitter);

/// Lets the emitter be heard from the other speakers, or from the usual ones.
void sound_emitter_set_mix_flag(Ptr<SoundEmitterObject> emitter, bool on);

/// Gives the voice of a positional emitter the frame's facing, position and velocity.
void sound_emitter_place_voice(Ptr<SoundEmitterObject> emitter, u32 slot);

/// Starts the emitter's sound, once or for ever. Does nothing before it is loaded.
void sound_emitter_start(Ptr<SoundEmitterObject> emitter, bool loop);

/// Pauses the emitter's sound or lets it go on.
void sound_emitter_pause(Ptr<SoundEmitterObject> emitter, bool pause);

/// Stops the sound.
void sound_emitter_stop(Ptr<SoundEmitterObject> emitter);

/// Returns 2 while the sound plays, 1 while it is paused and 0 otherwise.
u32 sound_emitter_get_status(Ptr<SoundEmitterObject> emitter);

/// Whether there is an end to wait for. A sound that began out of earshot has no buffer, and plays for ever.
bool sound_emitter_is_heard(Ptr<SoundEmitterObject> emitter);

/// In each frame: places the listener and all that is heard, and ends sounds that are over.
void sound_emitter_update_all(Ptr<SceneFrame> listener);

/// Sets the sound manager's mode at engine start; 0 counts as 1.
void sound_emitter_set_mode(u32 mode);

/// For the scene, which destroys emitters: stops the sound and gives it back.
void sound_emitter_destroy(Ptr<SoundEmitterObject> emitter);

/// Attaches the sound that a definition names, with its gain and distances.
void sound_emitter_attach(Ptr<SoundEmitterObject> emitter, u32 slot, const SoundDef& definition);

/// Starts the resource layer and the sound manager, registers the emitter node type and the sound file kind on the
/// first call.
void sound_emitter_register();

inline constexpr Ptr<u32> sound_emitter_node_type{0x373CB4};  // node type
inline constexpr Ptr<ListHead> idle_sound_emitters{0x373CB8};
inline constexpr Ptr<u32> sound_emitter_mode{0x373CC4};  // as the engine was started; see sound_mode
inline constexpr Ptr<ListHead> playing_sound_emitters{0x373CC8};

}  // namespace title
