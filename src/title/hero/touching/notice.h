// Shows the text and plays the spoken line for what the hero picks up.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// 7 entries; in the player's language, in the order of notice_keys.
inline constexpr Ptr<Ptr<char>> notice_texts{0x337F84};

inline constexpr Ptr<char[32]> notice_keys{0x3389B0};  // 7 entries; copies of notice_key_1 to notice_key_7
inline constexpr Ptr<b8> notice_texts_are_loaded{0x33E131};

/// Looks up the seven texts of the hero's pickup notices and keeps a copy of their keys.
void hero_notice_texts_load();

/// Remembers the notice just shown and restarts its timer. Hands the controller back in eax.
void hero_notice_arm(Ptr<HeroController> controller);

/// Clears the on-screen text once the remembered notice is over and the minimum time has passed.
void hero_notice_update(Ptr<HeroController> controller);

/// Shows the spoken line and text that belong to the object's name and arms the notice; nothing for other names.
void hero_notice_show_pickup(Ptr<ActorRecord> hero, Ptr<NamedObject> object);

}  // namespace title
