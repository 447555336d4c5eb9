// Makes the actors of a cutscene and brings their names into a common form.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Replaces the last part of a name by the name of its class where one is known and returns that part.
inline constexpr Original<Ptr<char>(Ptr<char> name)> cutscene_actor_classify_name{0x000CCCB0};

/// Cuts the scene suffix off a name and maps two groups of names in cutscene 7.
inline constexpr Original<Ptr<char>(Ptr<char> name)> cutscene_actor_trim_name{0x000CCEA0};

/// Copies the text between the last two bars of a field list.
inline constexpr Original<void(Ptr<char> source, Ptr<char> destination)> cutscene_actor_extract_field{0x000CD330};

/// Third name routine of the episode set-up; prepares a name in the caller's buffer.
inline constexpr Original<void(Ptr<char> name)> cutscene_actor_prepare_name{0x000CD390};

/// Callback of the camera sequence loader that makes each staged actor and links it into the episode.
inline constexpr Original<void(Ptr<void> part, u32 kind)> cutscene_actor_create{0x000D1AB0};

}  // namespace title
