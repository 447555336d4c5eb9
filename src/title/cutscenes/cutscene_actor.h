// Makes the actors of a cutscene and brings their names into a common form.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Replaces the last part of a name by the name of its class where one is known and returns that part.
Ptr<char> cutscene_actor_classify_name(Ptr<char> name);

/// Cuts the scene suffix off a name and maps two groups of names in cutscene 7.
Ptr<char> cutscene_actor_trim_name(Ptr<char> name);

/// Copies the text between the last two bars of a field list.
void cutscene_actor_extract_field(Ptr<char> source, Ptr<char> destination);

/// Third name routine of the episode set-up; prepares a name in the caller's buffer.
inline constexpr Original<void(Ptr<char> name)> cutscene_actor_prepare_name{0x000CD390};

/// Callback of the camera sequence loader that makes each staged actor and links it into the episode.
inline constexpr Original<void(Ptr<void> part, u32 kind)> cutscene_actor_create{0x000D1AB0};

}  // namespace title
