// Shows the text and plays the spoken line for what the hero picks up.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Looks up the seven texts of the hero's pickup notices and keeps a copy of their keys.
void hero_notice_texts_load();

/// Remembers the notice just shown and restarts its timer. Hands the controller back in eax.
void hero_notice_arm(Ptr<HeroController> controller);

/// Keeps the notice while its text still shows, whatever has been said since: a bean, say, is only named aloud.
void hero_notice_outlast_speech(HeroController& controller);

/// Clears the on-screen text once the remembered notice is over and the minimum time has passed.
void hero_notice_update(Ptr<HeroController> controller);

/// Shows the spoken line and text that belong to the object's name and arms the notice; nothing for other names.
void hero_notice_show_pickup(Ptr<ActorRecord> hero, Ptr<NamedObject> object);

inline constexpr Text challenge_item_name{0x205F58, "challenge"};
inline constexpr Text card_name{0x205FA0, "single card"};

}  // namespace title
