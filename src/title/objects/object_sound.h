// Plays the sounds that a level attaches to its objects, in random variants and faded by room.
#pragma once

#include "guest/guest.h"
#include "title/objects/named_objects.h"
#include "title/records.h"
#include "title/sound/sound_emitter.h"
#include "title/system/linked_list.h"

namespace title {

/// Level object that plays a family of sound files where it stands.
struct ObjectSound : NamedObject {
    enum Flag : u16 {
        may_use_other_speakers = 0x1,
        waits_for_variants = 0x2,
    };

    Ptr<RoomRecord> room;  // of the frame that carries it; null until it is needed
    ListNode sound_node;   // among the continuous sounds
    f32 fade;              // 0 to 1: rises while it can be heard from the camera's room
    u16 sound_flags;
    u16 variant_count;      // at most 8
    Vec3 offset;            // in the space of the frame that carries it
    Ptr<char> name_format;  // takes the number of a variant, from 1 on
    Ptr<ResourceRecord> variants[8];
    SoundDef sound;  // what its emitter plays; the name is the chosen variant's
};
static_assert(sizeof(ObjectSound) == 308);

inline constexpr Ptr<Ptr<TitleHeap>> object_heap{0x35651C};      // for what objects need while the level runs
inline constexpr Ptr<ListHead> playing_object_sounds{0x3578B4};  // the continuous ones

/// Makes the sound folder that fits a name, by language for speech, the calling thread's folder.
inline constexpr Original<void(Ptr<char> name)> object_sound_select_folder{0x0014F3C0};

/// Drops an object sound's emitter and lets its files be unloaded.
inline constexpr Original<void(Ptr<ObjectSound> sound)> object_sound_deactivate{0x0014F500};

/// Gives an object sound an emitter and requests its files.
inline constexpr Original<void(Ptr<ObjectSound> sound)> object_sound_activate{0x0014F570};

/// Tells whether the sound's room can be heard from the camera's room.
inline constexpr Original<bool(Ptr<ObjectSound> sound)> object_sound_is_camera_linked{0x0014F640};

/// Returns true while not all files of an activated sound are loaded.
inline constexpr Original<bool(Ptr<ObjectSound> sound)> object_sound_is_waiting{0x0014F690};

/// Plays a randomly chosen variant on the sound's emitter.
inline constexpr Original<void(Ptr<ObjectSound> sound, bool loop)> object_sound_start_variant{0x0014F710};

/// Pauses a playing object sound or resumes a paused one.
inline constexpr Original<void(Ptr<ObjectSound> sound, bool pause)> object_sound_pause{0x0014F800};

/// Takes an object sound out of the continuous list and stops it.
inline constexpr Original<void(Ptr<ObjectSound> sound)> object_sound_detach{0x0014F860};

/// Moves, fades and starts all continuous object sounds and updates the listener once per frame.
inline constexpr Original<void()> object_sound_update_all{0x0014F8B0};

/// Runs the sound manager's per-frame update with the object heap current.
inline constexpr Original<void()> object_sound_update_manager{0x0014FA80};

/// Returns true while the sound's emitter is playing.
inline constexpr Original<bool(Ptr<ObjectSound> sound)> object_sound_is_playing{0x0014FAA0};

/// Makes an object sound from its template and properties; a light one does not load its files yet.
inline constexpr Original<Ptr<ObjectSound>(Ptr<NamedObject> source, bool light)> object_sound_create{0x0014FAC0};

/// Stops an object sound and releases its files.
inline constexpr Original<void(Ptr<ObjectSound> sound)> object_sound_destroy{0x0014FCB0};

/// Places the sound at its object and plays it, once or continuously.
inline constexpr Original<void(Ptr<ObjectSound> sound, bool continuous)> object_sound_attach{0x0014FD40};

}  // namespace title
