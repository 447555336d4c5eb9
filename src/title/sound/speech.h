// Plays one spoken line at a time, with its lip movements: finds, starts, fades, pauses and ends it.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/system/released.h"

namespace title {

namespace SpeechStates {
enum SpeechState : u32 {
    silent = 0,
    loading = 1,
    speaking = 2,
    paused = 3,
    paused_while_loading = 4,
};
}  // namespace SpeechStates
using SpeechStates::SpeechState;

/// Gives the speaker's face frames the lip-sync weights, or their saved ones back for 0; returns the next free save
/// index.
u32 speech_set_face(Ptr<SceneFrame> frame, Ptr<TypedObject> weights, u32 index);

/// Asks for the current line to fade out.
void speech_fade_out();

/// Ends the current line at once and gives back its sound, animation and face.
void speech_close();

/// Speaks the line of a key with lip-sync on the speaker.
inline constexpr Original<void(Ptr<ActorRecord> speaker, Ptr<char> key)> speech_speak{0x0004F6B0};

/// Speaks the line of a key without a speaker. Which of its arguments the game reads is not known: both are the key.
inline constexpr Original<void(Ptr<char> key, Ptr<char> same_key)> speech_speak_without_speaker{0x0004FB10};

/// Tells whether a line is being spoken, also while it loads or is paused.
bool speech_is_active();

/// Tells whether a line waits until play goes on.
bool speech_is_paused();

/// Starts the line when its files are loaded, fades it when asked and ends it with its sound.
void speech_update();

/// Resets the module and loads the button icons at frontend and level set-up.
void speech_load();

/// Ends any line and releases the module at frontend and level tear-down.
void speech_release();

/// Pauses the current line or lets it go on.
void speech_pause(bool paused);
void speech_pause_unhooked(bool paused);

inline constexpr Ptr<Ptr<ResourceRecord>> speech_sound{0x331568};
inline constexpr Ptr<char> speech_sound_name{0x331570};  // 64 entries

/// Not 0: a line starts although it has nothing else; nobody sets it.
inline constexpr Ptr<u32> speech_fourth_handle{0x331620};

inline constexpr Ptr<Ptr<SoundEmitterObject>> speech_emitter{held<0x33162C>};  // plays the voice in the world

inline constexpr Ptr<Ptr<SoundStream>> speech_stream{0x331670};  // tested, but nobody sets it

inline constexpr Ptr<b8> speech_is_fading{0x33161C};
inline constexpr Ptr<SpeechState> speech_state{0x331770};
inline constexpr Ptr<f32> speech_volume{0x331774};  // 1 when the fade-out begins
inline constexpr Ptr<u32> speech_count{0x33177C};   // lines asked for so far; tells a new line from an old one

}  // namespace title
