// Things that the hero's spells collect. While one is collected, it shows a copy of a model that all of its kind share.
#include "title/objects/pickup_object.h"

#include <algorithm>
#include <cstdio>
#include <string>

#include "title/actors/actor_hold.h"
#include "title/actors/actor_record.h"
#include "title/actors/behaviour_state.h"
#include "title/files/file_path.h"
#include "title/input/pad_feedback.h"
#include "title/level_files/level_object_creators.h"
#include "title/level_files/level_object_loader.h"
#include "title/level_files/named_model.h"
#include "title/models/animation/anim_play_record.h"
#include "title/models/multi_part_model.h"
#include "title/models/multi_part_model_control.h"
#include "title/objects/movers/turning_object.h"
#include "title/objects/named_object_parts.h"
#include "title/objects/named_object_properties.h"
#include "title/objects/named_object_switching.h"
#include "title/objects/named_object_trees.h"
#include "title/objects/named_objects.h"
#include "title/objects/shown_as.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/script/event_bindings.h"
#include "title/script/event_types.h"
#include "title/sound/object_sound.h"
#include "title/system/current_play.h"
#include "title/system/game_state.h"
#include "title/system/heap.h"
#include "title/system/list_records.h"
#include "title/system/text_compare.h"

namespace title {

// Runs a pickup from waiting through collecting and held to finished, and lends it an animated
// model meanwhile. Collecting hides the pickup's own frame and puts a model from a set in its
// place; the per-frame update watches the animation, holds for a moment, then hands the model back
// and switches the pickup off. Sets are shared by name through a list and counted by use, so each
// acquire needs one release. A pickup and its model point at each other while the loan lasts, by
// index one way and by borrower the other, and both links must change together.
constexpr s32 no_model = 255;
constexpr u32 attach_flags = 8;

GUEST_FUNCTION(sub_0005ADC0, pickup_object_create);
Ptr<PickupObject> pickup_object_create(Ptr<NamedObject> source) {
    const auto pickup = level_object_copy<PickupObject>(source, NamedObject::pickup);
    if (pickup) {
        level_object_load_model(pickup);
        const Ptr<char> name = named_object_text(pickup, collect_model_property);
        pickup->model_set = name ? pickup_model_set_acquire(name) : nullptr;
        pickup->current_model = no_model;
        // Marks each slot as empty; reveal_content skips negative indices, whereas 0 would name
        // the first object.
        std::ranges::fill(pickup->linked_objects, s16{-1});
        behaviour_state_set(pickup.as<ActorRecord>(), Behaviour::pickup);
    }
    return pickup;
}

// Its states

GUEST_FUNCTION(sub_0005AE50, pickup_object_reset);
void pickup_object_reset(Ptr<PickupObject> pickup) {
    pickup->state = PickupObject::waiting;
}

namespace {

// Called for each part of the pickup, so it has to pick out the hidden collectibles itself;
// objects from the list are revealed without this class test.
void reveal_hidden(Ptr<NamedObject> part) {
    if (part->class_number == ObjectClass::hidden_collectible) {
        std::fprintf(stderr, "[OBJECTS] %s comes out, though no list has it\n", part->name.get());
        turning_object_reveal(part);
    }
}

/// Brings out what lies hidden in the pickup: what its list has, or its own parts when nobody has filled that.
void reveal_content(PickupObject& pickup) {
    if (pickup.linked_count == 0) {
        named_object_for_each_part(Ptr<NamedObject>::of(pickup), reveal_hidden);
    }
    // The count is capped at link_limit so that a larger one cannot read past the array. Each
    // index is then checked against the number of objects and for an empty entry.
    for (s32 i = 0; i < std::min(pickup.linked_count, PickupObject::link_limit); ++i) {
        const s16 index = pickup.linked_objects[i];
        if (index >= 0 && static_cast<u32>(index) < *named_object_count && named_objects[index]) {
            turning_object_reveal(named_objects[index]);
        }
    }
}

// The sound is a separate object found by the pickup's name with the suffix joined on: a pickup
// "gem" looks for "gemcollect". Without such an object nothing is played.
void play_sound(const PickupObject& pickup) {
    const GuestText name(std::string(pickup.name.get()) + Text{0x2044D8, "collect"}.get());
    if (const Ptr<NamedObject> sound = named_object_find(name)) {
        object_sound_attach(sound.as<ObjectSound>());
    }
}

// Overlays the value of the pickup's property, so the order and sizes of the fields must match it:
// two whole numbers, then a float. The values here apply when the property is missing.
struct CollectAnimation {
    u32 first_frame = 1, last_frame = 24;
    f32 rate = 24;
};

}  // namespace

GUEST_FUNCTION(sub_0005AF10, pickup_object_collect);
void pickup_object_collect(Ptr<PickupObject> pickup, u32 mode) {
    constexpr u32 by_spell = 1;
    constexpr f32 rumble_strength = 60, rumble_time = 0.2f;
    constexpr Text collect_animation_property{0x2044E0, "collect animation"};  // first frame, last frame and rate
    // A guard value of 0 or 1 lets a spell collect the pickup, while 2 refuses mode 1 but still
    // admits other modes. The state test makes a repeated call do nothing.
    if (pickup->state != PickupObject::waiting ||
        (mode == by_spell && named_object_number(pickup, collect_guard_property, 0) > 1)) {
        return;
    }
    pad_rumble(rumble_strength, rumble_time);
    *focus_object = nullptr;
    // Leaves the waiting state before anything is revealed or posted, so a further call during
    // those steps returns at once.
    pickup->state = PickupObject::collecting;
    pickup->shown = ShownAs::nothing;
    reveal_content(*pickup);
    const auto own = named_object_get_property(pickup, collect_animation_property).as<CollectAnimation>();
    const CollectAnimation animation = own ? *own : CollectAnimation{};
    pickup_object_borrow_model(pickup, animation.first_frame, animation.last_frame, animation.rate);
    event_post(*hit_event, pickup, pickup.address);
    play_sound(*pickup);
}

// Null when the pickup has no set or has borrowed nothing. The index must be compared with
// no_model before it is used on the array.
static Ptr<PickupModel> current_model_of(Ptr<PickupObject> pickup) {
    const bool has_one = pickup->model_set && pickup->current_model != no_model;
    return has_one ? Ptr<PickupModel>::of(pickup->model_set->models[pickup->current_model]) : nullptr;
}

GUEST_FUNCTION(sub_0005AE60, pickup_object_update);
void pickup_object_update(Ptr<PickupObject> pickup) {
    constexpr f32 hold_time = 0.5f;
    const Ptr<PickupModel> model = current_model_of(pickup);
    switch (pickup->state) {
        case PickupObject::waiting:
            break;
        case PickupObject::collecting:
            // A pickup that got no model has no animation to wait for and goes on to held at its
            // first update.
            if (!model || !multi_part_def_is_playing(model->models)) {
                pickup->state = PickupObject::held;
                pickup->hold_end = *game_clock + hold_time;
                actor_hold_mark_started(Ptr<u8>::of(pickup->hold_mark[0]), 1, 1);
            }
            break;
        case PickupObject::held:
            // With a hold time of 0.5, a pickup held from clock 12.0 ends at the first update
            // after 12.5. It becomes finished there, and the next update switches it off.
            if (*game_clock > pickup->hold_end) {
                pickup_object_end(pickup);
            }
            break;
        case PickupObject::finished:
            named_object_switch_off(pickup);
            if (*focus_object == pickup) {
                *focus_object = nullptr;
                *selected_focus_object = nullptr;
            }
            break;
    }
}

GUEST_FUNCTION(sub_0005A9E0, pickup_object_end);
// Also called from outside the update, when another pickup takes the model or this one is
// released. It therefore copes with a pickup that has no model, and leaves a waiting one waiting.
void pickup_object_end(Ptr<PickupObject> pickup) {
    if (const Ptr<PickupModel> model = current_model_of(pickup)) {
        scene_frame_unlink(model->frame, scene_frame_parent(model->frame));
        scene_frame_set_visible(model->frame, true);
        model->borrower = nullptr;
        pickup->current_model = no_model;
        // Undoes the swap made when the model was borrowed, so the pickup no longer refers to a
        // frame that another may use next.
        pickup->frame = pickup->own_frame;
    }
    if (pickup->state != PickupObject::waiting) {
        pickup->state = PickupObject::finished;
        actor_hold_mark_ended(Ptr<u8>::of(pickup->hold_mark[0]));
    }
}

// The shared models

/// A free one, or that whose animation is farthest on.
static PickupModel& choose_model(PickupModelSet& set) {
    const auto free = std::ranges::find(set.models, nullptr, &PickupModel::borrower);
    if (free != std::end(set.models)) {
        return *free;
    }
    // With models at frames 5, 17 and 9, the one at 17 is taken, which cuts off the least of an
    // animation.
    PickupModel& farthest = *std::ranges::max_element(
        set.models, {}, [](PickupModel& model) { return multi_part_def_get_frame(model.models); });
    // Ends the former borrower first: it gets its own frame back and becomes finished. Otherwise
    // two pickups would hold the same model.
    pickup_object_end(farthest.borrower);
    return farthest;
}

GUEST_FUNCTION(sub_0005AA50, pickup_object_borrow_model);
void pickup_object_borrow_model(Ptr<PickupObject> pickup, u32 first_frame, u32 last_frame, f32 rate) {
    const Ptr<PickupModelSet> set = pickup->model_set;
    const Ptr<SceneFrame> own_frame = pickup->frame;
    // Every model of a set is loaded from the same file, so the first one's frame stands for the
    // whole set. Returning here leaves the pickup's own frame visible and no model borrowed.
    if (!set || !set->models[0].frame || !own_frame) {
        return;
    }
    const Mat4 place = scene_frame_world(own_frame);
    scene_frame_set_visible(own_frame, false);

    PickupModel& model = choose_model(*set);
    model.borrower = pickup;
    // The distance from the start of the array gives the index that current_model_of turns back
    // into this model.
    pickup->current_model = static_cast<s32>(&model - set->models);
    scene_frame_set_visible(model.frame, true);
    scene_frame_place(model.frame, place);
    scene_frame_skip_blend(model.frame);
    scene_frame_attach(scene_frame_parent(own_frame), model.frame, attach_flags);
    multi_part_def_swap_and_play(model.models, PlayMode::once, first_frame, last_frame, rate, 0);
    // Keeps the pickup's own frame for pickup_object_end to restore, since the next line makes the
    // pickup stand for the borrowed one.
    pickup->own_frame = own_frame;
    pickup->frame = model.frame;
}

static void load(PickupModel& model, Ptr<char> file) {
    const GuestLocal<NamedModelDescriptor> descriptor;
    // Points the descriptor at the model's own storage, so that what is created lands in this
    // record. The frame comes back through the descriptor and may be null.
    descriptor->models = Ptr<MultiPartModelDef>::of(model.models);
    named_model_create(file, descriptor);
    multi_part_def_create_models(descriptor->models, ModelLoading::now);
    model.frame = descriptor->frame;
    if (model.frame) {
        scene_frame_update_bounds(model.frame);
        scene_frame_set_visible(model.frame, false);
    }
}

GUEST_FUNCTION(sub_0005AB90, pickup_model_set_acquire);
Ptr<PickupModelSet> pickup_model_set_acquire(Ptr<char> full_name) {
    char short_name[sizeof(PickupModelSet::name)];
    // Cuts the name to what the record can hold, terminator included. Search, folder and file all
    // use the cut name, so names that differ only beyond that length share one set.
    std::snprintf(short_name, sizeof(short_name), "%s", full_name.get());
    const GuestText name(short_name);
    for (const Ptr<PickupModelSet> set : records<PickupModelSet>(*pickup_model_sets)) {
        if (text_equals(set->name, name)) {
            ++set->use_count;
            return set;
        }
    }
    const auto set = heap_new<PickupModelSet>();
    if (!set) {
        return nullptr;
    }
    std::ranges::copy(short_name, set->name);
    set->use_count = 1;
    const GuestText folder_name(model_folder.get() + std::string(short_name) + folder_separator.get());
    const GuestText file(std::string(short_name) + object_model_extension.get());
    {
        const FileFolder folder(folder_name);
        for (PickupModel& model : set->models) {
            load(model, file);
        }
    }
    list_node_insert(*pickup_model_sets, set->node, set);
    return set;
}

GUEST_FUNCTION(sub_0005AD60, pickup_object_release);
void pickup_object_release(Ptr<PickupObject> pickup) {
    // Returns a borrowed model while the set still exists; after the count drops, the set may be
    // freed.
    pickup_object_end(pickup);
    const Ptr<PickupModelSet> set = pickup->model_set;
    // With two users the first release lowers the count from 2 to 1 and stops here; the second
    // reaches 0 and frees the models, the list entry and the set.
    if (!set || --set->use_count != 0) {
        return;
    }
    for (PickupModel& model : set->models) {
        if (model.frame) {
            named_object_release_frames(model.frame);
        }
        multi_part_def_release(model.models);
    }
    list_node_unlink(set->node);
    heap_free(set);
}

/// The game has the same function a second time.
static void pickup_object_release_again(Ptr<PickupObject> pickup) {
    pickup_object_release(pickup);
}
GUEST_FUNCTION(sub_0005AE40, pickup_object_release_again);

}  // namespace title
