// Looks up, at level start, the lines that patrols speak.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Looks up the spoken lines of the patrols that catch by touch and copies their keys.
void patrol_captions_load_contact_kind();

/// Looks up the spoken lines of the patrols that catch by reach and copies their keys.
void patrol_captions_load_reach_kind();

/// Keys of what the contact patrol with special lines says when they begin to chase him.
inline constexpr Array<char[32], 2> chase_voices_special{0x33E290};

/// Texts that are shown with caught_voices_first.
inline constexpr Array<Ptr<char>, 7> caught_captions_first{0x33E2D0};

/// Keys of what the other contact patrols say when they have caught the hero.
inline constexpr Array<char[32], 7> caught_voices_first{0x33E318};

/// Keys of what the other contact patrols say when they go to look.
inline constexpr Array<char[32], 9> search_voices_first{0x33E400};

/// Keys of what contact patrols with has_second_voice say when they go to look.
inline constexpr Array<char[32], 9> search_voices_second{0x33E520};

/// Keys of what the contact patrol with special lines says when they go to look.
inline constexpr Array<char[32], 3> search_voices_special{0x33E640};

/// Texts that are shown with search_voices_second.
inline constexpr Array<Ptr<char>, 9> search_captions_second{0x33E6A4};

/// Texts that are shown with chase_voices_first.
inline constexpr Array<Ptr<char>, 2> chase_captions_first{0x33E6C8};

/// Texts that are shown with search_voices_special.
inline constexpr Array<Ptr<char>, 3> search_captions_special{0x33E6D4};

/// 32 entries; key of what contact patrols with has_second_voice say when they launch their effect.
inline constexpr Ptr<char> launch_voice_second{0x33E6E0};

/// Keys of what the other contact patrols say when they begin to chase him.
inline constexpr Array<char[32], 2> chase_voices_first{0x33E700};

/// Keys of what contact patrols with has_second_voice say when they have caught the hero.
inline constexpr Array<char[32], 6> caught_voices_second{0x33E740};

/// Texts that are shown with chase_voices_second.
inline constexpr Array<Ptr<char>, 2> chase_captions_second{0x33E800};

/// Keys of what contact patrols with has_second_voice say when they begin to chase him.
inline constexpr Array<char[32], 2> chase_voices_second{0x33E808};

/// Texts that are shown with chase_voices_special.
inline constexpr Array<Ptr<char>, 2> chase_captions_special{0x33E848};

/// Texts that are shown with caught_voices_second.
inline constexpr Array<Ptr<char>, 6> caught_captions_second{0x33E850};

/// Texts that are shown with search_voices_first.
inline constexpr Array<Ptr<char>, 9> search_captions_first{0x33E868};

/// Keys of what the contact patrol with special lines says when they have caught the hero.
inline constexpr Array<char[32], 3> caught_voices_special{0x33E890};

/// 32 entries; key of what the contact patrol with special lines says when it launches its effect.
inline constexpr Ptr<char> launch_voice_special{0x33E8F0};

/// 32 entries; key of what the other contact patrols say when they launch their effect.
inline constexpr Ptr<char> launch_voice_first{0x33E910};

/// Texts that are shown with caught_voices_special.
inline constexpr Array<Ptr<char>, 3> caught_captions_special{0x33E930};

/// Texts that are shown with reach_chase_voices.
inline constexpr Array<Ptr<char>, 3> reach_chase_captions{0x33E950};

/// Keys of what reach patrols say when they have caught the hero.
inline constexpr Array<char[32], 4> reach_caught_voices{0x33E960};

/// Keys of what reach patrols say when they go to look.
inline constexpr Array<char[32], 6> reach_search_voices{0x33E9E0};

/// Texts that are shown with reach_caught_voices.
inline constexpr Array<Ptr<char>, 4> reach_caught_captions{0x33EAA0};

/// Texts that are shown with reach_search_voices.
inline constexpr Array<Ptr<char>, 6> reach_search_captions{0x33EAB0};

/// Keys of what reach patrols say when they begin to chase him.
inline constexpr Array<char[32], 3> reach_chase_voices{0x33EAD8};

inline constexpr Text launch_key_first{0x206888, "launch a"};   // caption and spoken line
inline constexpr Text launch_key_second{0x2068A0, "launch b"};  // caption and spoken line
inline constexpr Text reach_caught_key_1{0x206E70, "guard_caught_1"};

}  // namespace title
