// Plays the sounds that a level attaches to its objects, in random variants and faded by room.
#pragma once

#include "guest/guest.h"
#include "title/objects/named_objects.h"
#include "title/records.h"
#include "title/sound/sound_emitter.h"
#include "title/system/heap.h"
#include "title/system/linked_list.h"

namespace title {

/// Level object that plays a family of sound files where it stands.
struct ObjectSound : NamedObject {
    enum Flag : u16 {
        may_use_other_speakers = 0x1,
        waits_for_variants = 0x2,
        demands_variants = 0x4,  // its references to them are not idle
    };
    static constexpr u32 variant_limit = 8;

    Ptr<RoomRecord> room;  // of the frame that carries it; null until it is needed
    ListNode sound_node;   // among the continuous sounds
    f32 fade;              // 0 to 1: rises while it can be heard from the camera's room
    u16 sound_flags;
    u16 variant_count;
    Vec3 offset;            // in the space of the frame that carries it
    Ptr<char> name_format;  // takes the number of a variant, from 1 on
    Ptr<ResourceRecord> variants[variant_limit];
    SoundDef sound;  // what its emitter plays; the name is the chosen variant's
};
static_assert(sizeof(ObjectSound) == 308);

inline constexpr Ptr<Ptr<TitleHeap>> object_heap{0x35651C};      // for what objects need while the level runs
inline constexpr Ptr<ListHead> playing_object_sounds{0x3578B4};  // the continuous ones

/// Lets what a scope needs come from the heap for objects.
class ObjectMemory {
  public:
    ObjectMemory() { heap_push(*object_heap); }
    ~ObjectMemory() { heap_pop(); }
    ObjectMemory(const ObjectMemory&) = delete;
    ObjectMemory& operator=(const ObjectMemory&) = delete;
};

/// Makes the folder that fits a name the calling thread's folder. Only the image knows which language of speech has
/// which.
inline constexpr Original<void(Ptr<char> name)> object_sound_select_folder{0x0014F3C0};

/// Drops an object sound's emitter and lets its files be unloaded.
void object_sound_deactivate(Ptr<ObjectSound> sound);

/// Gives an object sound an emitter and requests its files.
void object_sound_activate(Ptr<ObjectSound> sound);

/// Tells whether the sound's room can be heard from the camera's room.
bool object_sound_is_camera_linked(Ptr<ObjectSound> sound);

/// Tells whether files of an activated sound are still loading.
bool object_sound_is_loading(Ptr<ObjectSound> sound);

/// The same for who starts the sound then: once its files are there, nobody else will.
bool object_sound_is_waiting(Ptr<ObjectSound> sound);

/// Plays a randomly chosen variant on the sound's emitter.
void object_sound_start_variant(Ptr<ObjectSound> sound, bool loop);

/// Pauses a playing object sound or resumes a paused one.
void object_sound_pause(Ptr<ObjectSound> sound, bool pause);

/// Takes an object sound out of the continuous list and stops it.
void object_sound_detach(Ptr<ObjectSound> sound);

/// Moves, fades and starts all continuous object sounds and updates the listener once per frame.
void object_sound_update_all();

/// Runs the sound manager's per-frame update with the object heap current.
void object_sound_update_manager();

/// Returns true while the sound's emitter is playing.
bool object_sound_is_playing(Ptr<ObjectSound> sound);

/// Makes an object sound from its template and properties; a light one does not load its files yet.
Ptr<ObjectSound> object_sound_create(Ptr<NamedObject> source, bool light);

/// Stops an object sound and releases its files.
void object_sound_destroy(Ptr<ObjectSound> sound);

/// Places the sound at its object and plays it, once or continuously.
void object_sound_attach(Ptr<ObjectSound> sound, bool continuous = false);

inline void object_sound_attach_continuous(Ptr<ObjectSound> sound) {
    object_sound_attach(sound, true);
}

inline constexpr Text sound_folder{0x209FC8, "sounds\\"};

inline constexpr Text variant_count_property{0x20E2D0, "count"};
inline constexpr Text sound_file_property{0x20E2D8, "file"};  // the name format of an object sound
inline constexpr Text minimum_distance_property{0x20E2E4, "near"};
inline constexpr Text maximum_distance_property{0x20E2F4, "far"};
inline constexpr Text volume_property{0x20E304, "volume"};

}  // namespace title
