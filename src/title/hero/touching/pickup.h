// The sequences in which the hero opens or searches an object and receives cards and items.
#pragma once

#include "guest/guest.h"
#include "guest/unhooked.h"
#include "title/records.h"

namespace title {

/// Scratch area of HeroState::taking_card, in which the hero receives a prize from an object.
struct HeroCardState {
    Ptr<NamedObject> source;  // object that gives the prize
    u8 unknown_4[12];
    Mat4 target;
    Mat4 start;
    Mat4 delta;                        // from the start to the target, element by element
    u8 phase;                          // begins with 0 at objects of classes 88 and 110, with 10 at others
    Ptr<MultiPartModel> first_model;   // classes 88 and 110 only
    Ptr<MultiPartModel> second_model;  // classes 88 and 110 only
    Ptr<MultiPartModel> third_model;
    u8 unknown_224[16];
    Ptr<NamedObject> prize;  // its name tells what he gets
    u8 unknown_244[4];
    Ptr<SceneFrame> effect;  // belongs to the hero
    u8 unknown_252[4];
    Mat4 approach;  // 15 units behind the target
    u8 unknown_320[4];
    Vec3 prize_offset;  // where the prize is held, in its own space
};
static_assert(sizeof(HeroCardState) == 336);

/// Scratch area of HeroState::searching, in which he searches something. More may follow.
struct HeroSearchState {
    Ptr<SceneFrame> frame;          // of what he searches
    Ptr<MultiPartModel> models[5];  // played one after the other
    Ptr<SceneFrame> effect;         // belongs to the hero
    u8 unknown_28[4];
    Mat4 start;               // his place when he began
    Ptr<NamedObject> object;  // found there; its name tells what he gets
    u8 unknown_100[12];
    b8 has_begun;   // false when the search begins
    b8 has_opened;  // false when the search begins
    b8 is_card;     // the object is a single random card
    u8 unknown_115;
};
static_assert(offsetof(HeroSearchState, is_card) == 114);

/// Starts HeroState::taking_card: chooses by property, counter or weighted draw what the hero receives, and starts
/// animations and script.
void hero_pickup_card_enter(Ptr<ActorRecord> hero, Ptr<HeroController> controller);

/// Starts HeroState::searching: loads five models, plays the search animation and notes the object searched.
void hero_pickup_search_enter(Ptr<ActorRecord> hero, Ptr<HeroController> controller);

/// Steps the sequence of HeroState::taking_card, which ends with one or five cards.
void hero_pickup_card_update(Ptr<ActorRecord> hero, Ptr<HeroController> controller);
inline constexpr Unhooked<void(Ptr<ActorRecord> hero, Ptr<HeroController> controller)> hero_pickup_card_update_unhooked{
    0x00093630};

/// Steps the search sequence of HeroState::searching, which ends with cards or an item chosen by the object's name.
void hero_pickup_search_update(Ptr<ActorRecord> hero, Ptr<HeroController> controller);
inline constexpr Unhooked<void(Ptr<ActorRecord> hero, Ptr<HeroController> controller)>
    hero_pickup_search_update_unhooked{0x000942E0};

inline constexpr s16 card_place_price = 10;  // beans, at objects of ObjectClass::paid_card_place

inline constexpr Text prize_property{0x205948, "prize"};          // name of what an object gives
inline constexpr Text receive_model_name{0x205990, "take item"};  // the hero's last model in states 44, 46 and 48

/// Name of what the object gives when sure_prize_count_property is above 0.5.
inline constexpr Text sure_prize_property{0x205A3C, "sure prize"};

inline constexpr Text sure_prize_count_property{0x205A50, "count"};
inline constexpr Text card_prize_name{0x205A5C, "prize card"};            // one card
inline constexpr Text card_pack_prize_name{0x205F68, "prize card pack"};  // five cards
inline constexpr Text throwable_prize_name{0x205FB0, "prize 30"};
inline constexpr Text follower_prize_name{0x205FFC, "prize 31"};
inline constexpr Text item_19_prize_name{0x206024, "prize 19"};
inline constexpr Text item_18_prize_name{0x206058, "prize 18"};

}  // namespace title
