// Fades out the sounds of objects, and starts sounds at set frames of an animation.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/system/released.h"

namespace title {

/// Sound of a fade with the gain that it had at the start.
struct FadingSound {
    Ptr<ObjectSound> sound;
    f32 start_gain;
};
static_assert(sizeof(FadingSound) == 8);

/// Fade of all sounds of one object.
struct SoundFade {
    Ptr<NamedObject> object;  // null: free
    f32 time;                 // seconds since the start
    f32 duration;             // seconds
    FadingSound sounds[30];   // the first null one ends the list
};
static_assert(sizeof(SoundFade) == 252);

/// Three sounds of an object that begin at set frames of its animation.
struct TimedSounds {
    Ptr<NamedObject> object;  // null: idle
    u8 started_count;         // sounds begun so far, 0 to 3
    f32 start_frames[3];      // of the object's animation
};
static_assert(sizeof(TimedSounds) == 20);

inline constexpr Array<SoundFade, 5> sound_fades{held<0x3320F0>};

/// Fades out the sounds of an object's parts over a number of seconds; nothing when five fades are running.
void creature_sounds_fade_start(Ptr<NamedObject> object, f32 duration);

/// Lowers the fading sounds for one frame and stops those that have faded out.
void creature_sounds_fade_update();

/// Starts the animation of an object whose three sounds begin at set frames of it.
void creature_sounds_timed_start(Ptr<NamedObject> object);

/// Starts the next of the three sounds when the animation has reached its frame.
void creature_sounds_timed_update();

/// Ends all fades and timed sounds without touching their objects, which are about to be freed.
void creature_sounds_forget();

inline constexpr Ptr<TimedSounds> timed_sounds{held<0x332070>};  // its object is null while no sounds are timed

}  // namespace title
