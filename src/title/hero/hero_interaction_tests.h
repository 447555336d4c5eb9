// Tests for each kind of object whether the hero stands right to use it, and where he must stand.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// True when the hero can step up to an object that fills an item for him (state 64); gives his place there.
inline constexpr Original<bool(Ptr<ActorRecord> hero, Ptr<HeroController> controller, Ptr<NamedObject> object,
                               FacingPlacement& result)>
    hero_interaction_test_reward{0x0007DA80};

/// Tells whether a placed box overlaps a level volume.
inline constexpr Original<bool(const Mat4& placement, const Vec3& half_extents, Ptr<VolumeDef> volume)>
    hero_interaction_test_volume_overlap{0x00081800};

/// True when the hero can take up an action object (state 40) and no blocking volume is in the way.
inline constexpr Original<bool(Ptr<ActorRecord> hero, Ptr<HeroController> controller, Ptr<NamedObject> object,
                               VolumeEntryCandidate& result)>
    hero_interaction_test_action_object{0x000818F0};

/// True when the hero can stand before an object that starts the card pickup sequence (state 46).
inline constexpr Original<bool(Ptr<ActorRecord> hero, Ptr<HeroController> controller, Ptr<NamedObject> object,
                               InteractionCandidate& result)>
    hero_interaction_test_pickup_card{0x00081BE0};

/// True when the hero can stand before an object that starts the held-object sequence (state 44).
inline constexpr Original<bool(Ptr<ActorRecord> hero, Ptr<HeroController> controller, Ptr<NamedObject> object,
                               InteractionCandidate& result)>
    hero_interaction_test_held_object{0x00082700};

/// True when the hero can stand behind an object of script list 3, which slides away in state 52.
inline constexpr Original<bool(Ptr<ActorRecord> hero, Ptr<HeroController> controller, Ptr<SceneFrame> frame, u8 index,
                               InteractionCandidate& result)>
    hero_interaction_test_slide_object{0x00082B80};

/// True when the hero can stand behind an object of script list 2, which he searches in state 48.
inline constexpr Original<bool(Ptr<ActorRecord> hero, Ptr<HeroController> controller, Ptr<SceneFrame> frame, u8 index,
                               InteractionCandidate& result)>
    hero_interaction_test_pickup_search{0x00082FA0};

}  // namespace title
