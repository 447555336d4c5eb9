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

    ListNode link;  // among the idle or the playing emitters
    SoundEmitterSlot slots[1];
    f32 volume;     // multiplied by the sound's gain
    s32 frequency;  // in Hz; -1: that of the sound
    u32 sound_flags;
    f32 doppler_scale;      // 0: none
    Ptr<SoundGroup> group;  // null: none
    u8 unknown_276[12];
};
static_assert(sizeof(SoundEmitterObject) == 288);

inline constexpr Ptr<u32> sound_emitter_node_type{0x373CB4};      // node type
inline constexpr Ptr<ListHead> idle_sound_emitters{0x373CB8};     // the word behind it is cleared too
inline constexpr Ptr<u32> sound_emitter_mode{0x373CC4};           // as the engine was started; see sound_mode
inline constexpr Ptr<ListHead> playing_sound_emitters{0x373CC8};  // the word behind it is cleared too
inline constexpr Ptr<u32> sound_emitter_use_count{0x373CD4};
inline constexpr Ptr<u32> sound_emitter_engine_word{0x373CD8};  // 25 from the game's start on; nothing reads it

inline constexpr Ptr<char> compiled_sound_extension{0x20FDD8};  // four characters in place of a sound file's last three
inline constexpr Ptr<char> sound_extension{0x20FDE0};

/// Resource loader: reads the pre-converted sound beside the named file when it exists, else the sound file itself.
inline constexpr Original<Ptr<SoundSample>(Ptr<char> file_name)> sound_emitter_load_file{0x0017EE30};

/// Resource release of the sound file kind: frees the sound data; the name is not used.
inline constexpr Original<void(Ptr<char> name, Ptr<SoundSample> sample)> sound_emitter_release_file{0x0017EF20};

/// Creates a scene frame that can carry one sound and puts it on the idle list.
inline constexpr Original<Ptr<SoundEmitterObject>(Ptr<char> name)> sound_emitter_create{0x0017EF30};

/// Stops and releases the voice and the sound resource of a slot.
inline constexpr Original<void(Ptr<SoundEmitterObject> emitter, u32 slot)> sound_emitter_release_slot{0x0017EF90};

/// Stores a word of the engine set-up that nothing here reads.
inline constexpr Original<void(u32 value)> sound_emitter_set_engine_word{0x0017F000};

/// Puts an emitter, and its voice if it has one, into a sound group.
inline constexpr Original<void(Ptr<SoundEmitterObject> emitter, Ptr<SoundGroup> group)> sound_emitter_set_group{
    0x0017F010};

/// Sets the volume of an emitter and, times the sound's gain, of its voice.
inline constexpr Original<void(Ptr<SoundEmitterObject> emitter, f32 volume)> sound_emitter_set_volume{0x0017F040};

/// Returns the emitter's own frequency, else that of its sound data, else -1.
inline constexpr Original<s32(Ptr<SoundEmitterObject> emitter)> sound_emitter_get_frequency{0x0017F080};

/// Sets flag bit 0 of an emitter and hands it to its voice, where it chooses the mix of speakers.
inline constexpr Original<void(Ptr<SoundEmitterObject> emitter, bool on)> sound_emitter_set_mix_flag{0x0017F0F0};

/// Gives the voice of a positional emitter the frame's facing, position and velocity.
inline constexpr Original<void(Ptr<SoundEmitterObject> emitter, u32 slot)> sound_emitter_place_voice{0x0017F130};

/// Starts the emitter's sound, once or looping, and moves the emitter to the playing list; nothing happens without a
/// loaded sound.
inline constexpr Original<void(Ptr<SoundEmitterObject> emitter, bool loop)> sound_emitter_start{0x0017F1F0};

/// Pauses the emitter's sound or lets it go on.
inline constexpr Original<void(Ptr<SoundEmitterObject> emitter, bool pause)> sound_emitter_pause{0x0017F360};

/// Stops the sound, releases its voice and moves the emitter to the idle list.
inline constexpr Original<void(Ptr<SoundEmitterObject> emitter)> sound_emitter_stop{0x0017F380};

/// Returns 2 while the sound plays, 1 while it is paused and 0 otherwise.
inline constexpr Original<u32(Ptr<SoundEmitterObject> emitter)> sound_emitter_get_status{0x0017F3D0};

/// Per-frame update: places the listener and every playing emitter and reclaims finished sounds.
inline constexpr Original<void(Ptr<SceneFrame> listener)> sound_emitter_update_all{0x0017F410};

/// Sets the sound manager's mode at engine start; 0 counts as 1.
inline constexpr Original<void(u32 mode)> sound_emitter_set_mode{0x0017F510};

/// Destroy callback: stops the sound, releases the resource and takes the emitter off its list.
inline constexpr Original<void(Ptr<SoundEmitterObject> emitter)> sound_emitter_destroy{0x0017F530};

/// Attaches the sound that a definition names, with its gain and distances.
inline constexpr Original<void(Ptr<SoundEmitterObject> emitter, u32 slot, const SoundDef& definition)>
    sound_emitter_attach{0x0017F5D0};

/// Starts the resource layer and the sound manager, registers the emitter node type and the sound file kind on the
/// first call.
inline constexpr Original<void()> sound_emitter_register{0x0017F640};

}  // namespace title
