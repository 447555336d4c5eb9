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
    s32 linked_count;           // at most 10
    s16 linked_objects[10];     // indices in named_objects of what appears with the collection; -1: none
};
static_assert(sizeof(PickupObject) == 268);

inline constexpr Ptr<ListHead> pickup_model_sets{0x331BF0};

inline constexpr Ptr<char> collect_model_property{0x2044C8};
inline constexpr Ptr<char> collect_sound_suffix{0x2044D8};        // seven characters
inline constexpr Ptr<char> collect_animation_property{0x2044E0};  // first frame, last frame and rate
inline constexpr Ptr<char> collect_guard_property{0x2044F8};      // above 1 a spell does not collect the pickup

/// Gives the borrowed model back and marks the pickup as finished; nothing while it has none.
inline constexpr Original<void(Ptr<PickupObject> pickup)> pickup_object_end{0x0005A9E0};

/// Shows a pooled collect model in the pickup's place and plays it, taken from another pickup when none is free.
inline constexpr Original<void(Ptr<PickupObject> pickup, u32 first_frame, u32 last_frame, f32 rate)>
    pickup_object_borrow_model{0x0005AA50};

/// Returns the shared set of three collect models of that name with one use more, loading it for the first user.
inline constexpr Original<Ptr<PickupModelSet>(Ptr<char> name)> pickup_model_set_acquire{0x0005AB90};

/// Ends the pickup and drops its use of the model set, which is freed with its last user.
inline constexpr Original<void(Ptr<PickupObject> pickup)> pickup_object_release{0x0005AD60};

/// Makes a pickup from the loader's template, puts it into behaviour state 19 and returns it.
inline constexpr Original<Ptr<PickupObject>(Ptr<NamedObject> source)> pickup_object_create{0x0005ADC0};

/// Second address of pickup_object_release.
inline constexpr Original<void(Ptr<PickupObject> pickup)> pickup_object_release_entry{0x0005AE40};

/// Makes the pickup wait to be collected.
inline constexpr Original<void(Ptr<PickupObject> pickup)> pickup_object_reset{0x0005AE50};

/// Waits for the end of the collect animation and of the hold time, then makes the pickup vanish.
inline constexpr Original<void(Ptr<PickupObject> pickup)> pickup_object_update{0x0005AE60};

/// Collects a waiting pickup with its animation, sound, event and linked objects; mode 1 first tests its value
/// property.
inline constexpr Original<void(Ptr<PickupObject> pickup, u32 mode)> pickup_object_collect{0x0005AF10};

}  // namespace title
