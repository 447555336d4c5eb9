// Tests for each kind of object whether the hero stands right to use it, and where he must stand.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Where the hero stands in front of an object.
struct FacingPlacement {
    Mat4 placement;
    b8 is_found;
    Ptr<NamedObject> object;
    u8 unknown_72[8];
};
static_assert(sizeof(FacingPlacement) == 80);

/// Object that the hero can act on, and his place for it.
struct InteractionCandidate {
    b8 is_found;
    u8 variant;  // of the held-object sequence only; a property of the object
    u8 unknown_2[14];
    Mat4 placement;
    Ptr<NamedObject> object;
    u8 unknown_84[12];
};
static_assert(sizeof(InteractionCandidate) == 96);

/// One of search_places, and his place for it.
struct SearchCandidate {
    b8 is_found;
    Ptr<SceneFrame> frame;  // of the object
    u8 index;               // in search_places
    u8 unknown_9[7];
    Mat4 placement;
    u8 unknown_80[16];
};
static_assert(sizeof(SearchCandidate) == 96);

/// One of sliding_places, and his place for it.
struct SlideCandidate {
    b8 is_found;
    u8 unknown_1[15];
    Mat4 placement;
    Ptr<SceneFrame> frame;  // of the object
    u8 index;               // in sliding_places
    u8 unknown_85[11];
};
static_assert(sizeof(SlideCandidate) == 96);

/// Prop that the hero can take up.
struct VolumeEntryCandidate {
    Ptr<ActorRecord> object;
    u8 unknown_4[12];
    Mat4 hero_pose;     // the hero's place
    Mat4 object_place;  // from which he takes it up, by the grip of its PropStateRecord
    b8 is_found;
    u8 unknown_145[15];
};
static_assert(sizeof(VolumeEntryCandidate) == 160);

/// True when the hero can step up to an object that fills an item for him; gives his place there.
bool hero_interaction_test_reward(Ptr<ActorRecord> hero, Ptr<HeroController> controller, Ptr<NamedObject> object,
                                  FacingPlacement& result);

/// Tells whether a placed box overlaps a level volume.
inline constexpr Original<bool(const Mat4& placement, const Vec3& half_extents, Ptr<VolumeDef> volume)>
    hero_interaction_test_volume_overlap{0x00081800};

/// True when the hero can take up an action object and no blocking volume is in the way.
inline constexpr Original<bool(Ptr<ActorRecord> hero, Ptr<HeroController> controller, Ptr<NamedObject> object,
                               VolumeEntryCandidate& result)>
    hero_interaction_test_action_object{0x000818F0};

/// True when the hero can stand before an object that starts the card pickup sequence.
bool hero_interaction_test_pickup_card(Ptr<ActorRecord> hero, Ptr<HeroController> controller, Ptr<NamedObject> object,
                                       InteractionCandidate& result);

/// True when the hero can stand before an object that starts the held-object sequence.
bool hero_interaction_test_held_object(Ptr<ActorRecord> hero, Ptr<HeroController> controller, Ptr<NamedObject> object,
                                       InteractionCandidate& result);

/// True when the hero can stand behind one of sliding_places, which slides away in HeroState::sliding_object.
inline constexpr Original<bool(Ptr<ActorRecord> hero, Ptr<HeroController> controller, Ptr<SceneFrame> frame, u8 index,
                               SlideCandidate& result)>
    hero_interaction_test_slide_object{0x00082B80};

/// True when the hero can stand behind one of search_places, which he searches in HeroState::searching.
bool hero_interaction_test_pickup_search(Ptr<ActorRecord> hero, Ptr<HeroController> controller, Ptr<SceneFrame> frame,
                                         u8 index, SearchCandidate& result);

inline constexpr Text second_vessel_filler_type{0x2058E8, "first"};  // of objects that fill the second vessel

/// Volume in which the hero cannot take up an action object.
inline constexpr Text carry_volume_name{0x20592C, "no carrying"};

inline constexpr Text side_reach_property{0x205AB8, "reach"};   // how far to the side of the object the hero may stand
inline constexpr Text held_object_property{0x205AC4, "gives"};  // name of what the hero receives
inline constexpr Text taken_property{0x205ACC, "taken"};        // 1: the object has nothing left
inline constexpr Text held_variant_property{0x205AD8, "variant"};

}  // namespace title
