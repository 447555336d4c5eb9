// Things in the level that are collected once, and the animations that pickups of one kind share.
#pragma once

#include "guest/guest.h"
#include "title/models/multi_part_model.h"
#include "title/objects/named_objects.h"
#include "title/records.h"
#include "title/system/linked_list.h"

namespace title {

/// Loaded copy of a collect model that pickups borrow.
struct PickupModel {
    Ptr<SceneFrame> frame;
    MultiPartModelDef models;
    Ptr<PickupObject> borrower;  // null: free
};
static_assert(sizeof(PickupModel) == 60);

/// Collect models that pickups of one kind share.
struct PickupModelSet {
    ListNode node;  // in pickup_model_sets
    char name[32];
    s32 use_count;  // pickups that name it
    PickupModel models[3];
};
static_assert(sizeof(PickupModelSet) == 228);

/// Thing that is collected once.
struct PickupObject : NamedObject {
    static constexpr s32 link_limit = 10;

    enum State : s32 {
        waiting = 0,
        collecting = 1,
        held = 2,
        finished = 3,
    };

    State state;
    Ptr<PickupModelSet> model_set;
    s32 current_model;          // index of the borrowed model in model_set; 255: none
    f32 hold_end;               // game clock
    u8 hold_mark[4];            // as in ActorMessage
    Ptr<SceneFrame> own_frame;  // kept while a borrowed model is shown
    s32 linked_count;
    s16 linked_objects[link_limit];  // indices in named_objects of what appears with the collection; -1: none
};
static_assert(sizeof(PickupObject) == 268);

/// Gives the borrowed model back, if there is one, and marks a collected pickup as finished.
void pickup_object_end(Ptr<PickupObject> pickup);

/// Shows a pooled collect model in the pickup's place and plays it, taken from another pickup when none is free.
void pickup_object_borrow_model(Ptr<PickupObject> pickup, u32 first_frame, u32 last_frame, f32 rate);

/// Returns the shared set of three collect models of that name with one use more, loading it for the first user.
Ptr<PickupModelSet> pickup_model_set_acquire(Ptr<char> name);

/// Ends the pickup and drops its use of the model set, which is freed with its last user.
void pickup_object_release(Ptr<PickupObject> pickup);

/// Makes a pickup from the loader's template, lets it behave as one, and returns it.
Ptr<PickupObject> pickup_object_create(Ptr<NamedObject> source);

/// Makes the pickup wait to be collected.
void pickup_object_reset(Ptr<PickupObject> pickup);

/// Waits for the end of the collect animation and of the hold time, then makes the pickup vanish.
void pickup_object_update(Ptr<PickupObject> pickup);

/// Collects a waiting pickup with its animation, sound, event and linked objects; mode 1 first tests its value
/// property.
void pickup_object_collect(Ptr<PickupObject> pickup, u32 mode);

inline constexpr Ptr<ListHead> pickup_model_sets{0x331BF0};

inline constexpr Text collect_model_property{0x2044C8, "collect model"};
inline constexpr Text collect_guard_property{0x2044F8, "collect by"};  // above 1 a spell does not collect the pickup

}  // namespace title
