// Props are hidden until a character brings one out. The hero can take it up then, throw it, set it down or put it into
// a socket.
//
// The game runs its own code for most of this: what stands here is for other titles.
#include "title/actors/prop_object.h"

#include <algorithm>
#include <cstdio>
#include <ranges>

#include "guest/substitute.h"
#include "title/actors/actor_record.h"
#include "title/actors/character_model_names.h"
#include "title/characters/bystanders/linked_grid_character.h"
#include "title/characters/patrols/changeling.h"
#include "title/files/file_path.h"
#include "title/files/file_stream.h"
#include "title/hero/carrying/carry.h"
#include "title/hero/touching/contact_registry.h"
#include "title/lights/light_pool.h"
#include "title/lights/light_table.h"
#include "title/models/animation/anim_play_record.h"
#include "title/models/multi_part_model.h"
#include "title/models/multi_part_model_control.h"
#include "title/objects/named_object_properties.h"
#include "title/objects/named_object_switching.h"
#include "title/objects/named_object_trees.h"
#include "title/objects/named_objects.h"
#include "title/objects/shown_as.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/system/heap.h"
#include "title/system/text_compare.h"

namespace title {

// Keeps props in the fixed table prop_objects and takes each from creation to use and back.
// Creation claims a slot, hangs a state record on the actor and fills it with models from one
// table, which the readiness test walks again. Bringing out picks a prop that is neither enabled
// nor finished and sets is_enabled, which the per-frame update needs to run its states; putting
// away clears it, so that the prop can be picked again. Sockets are tied to props through
// followed_object in each record.
constexpr f32 rate = 24;

static Ptr<PropStateRecord> state_of(Ptr<ActorRecord> object) {
    return object->controller.as<PropStateRecord>();
}

GUEST_FUNCTION(sub_0007ADE0, prop_object_create);
// With a full table or a failed allocation it returns before it changes anything: the object gets
// no record here and is not hidden. The slot is claimed after the allocation, so a failure leaves
// it free.
void prop_object_create(Ptr<ActorRecord> object) {
    const auto slot = std::ranges::find(prop_objects, nullptr);
    const auto state = slot != prop_objects.end() ? heap_new<PropStateRecord>() : nullptr;
    if (!state) {
        return;
    }
    *slot = object;
    // Has to come before the loading, which stores the models through the controller.
    object->controller = state;
    prop_object_load_models(object);
    state->is_plain = text_equals(object->definition->file_name, plain_object_type);
    scene_frame_set_visible(object->frame, false);
}

namespace {

constexpr Text prop_carried_suffix{0x205734, "carry"};  // name of an animation model; the hero stands with the prop

struct ModelOfSuffix {
    Ptr<MultiPartModel> PropStateRecord::*model;
    Ptr<char> suffix;
};
// The order counts: prop_object_is_ready tests the first nine entries, resting_model to
// escaped_model, in one way and those from hit_model on in another.
constexpr ModelOfSuffix models[] = {
    {&PropStateRecord::resting_model, stun_suffix},
    {&PropStateRecord::taken_up_model, take_up_suffix},
    {&PropStateRecord::put_down_model, Text{0x20573C, "down"}},
    {&PropStateRecord::carried_model, prop_carried_suffix},
    {&PropStateRecord::carried_gait_1_model, Text{0x205724, "carry1"}},
    {&PropStateRecord::carried_gait_2_model, Text{0x205718, "carry2"}},
    {&PropStateRecord::carried_gait_3_model, Text{0x20570C, "carry3"}},
    {&PropStateRecord::standing_model, stand_suffix},
    {&PropStateRecord::escaped_model, recover_suffix},
    {&PropStateRecord::hit_model, hit_suffix},
    {&PropStateRecord::second_resting_model, stun_suffix},
    {&PropStateRecord::extra_model, linked_grid_model},
    {&PropStateRecord::handler_model, changeling_extra_suffix},
    {&PropStateRecord::spare_model, Text{0x2056E8, "spare"}},
    {&PropStateRecord::restless_model, Text{0x2056D8, "restless"}},
    {&PropStateRecord::struggling_model, Text{0x2056CC, "struggle"}},
    {&PropStateRecord::escaping_model, Text{0x2056BC, "escape"}},
};

}  // namespace

// A model property of "abc" gives the folder "abc\"; without the property the folder name stays
// empty. A name too long for the buffer is cut to 127 characters.
Ptr<MultiPartModel> prop_object_load_model(Ptr<ActorRecord> object, Ptr<char> name) {
    constexpr Text models_property{0x1FBED8, "model"};
    char folder_name[128] = "";
    if (const Ptr<char> model = named_object_text(object, models_property)) {
        std::snprintf(folder_name, sizeof(folder_name), model_folder_format.get(), model.get());
    }
    const GuestText path(folder_name);
    // Needs a name, though nothing reads it: it lives until the return and so spans the creation
    // of the model.
    const FileFolder folder(path);
    return multi_part_model_create_for_object(object, name);
}

GUEST_FUNCTION(sub_0007AB50, prop_object_load_models);
void prop_object_load_models(Ptr<ActorRecord> object) {
    for (const ModelOfSuffix& entry : models) {
        *state_of(object).*entry.model = prop_object_load_model(object, entry.suffix);
    }
}

/// Every prop has these; of the others only those that it has need to be there.
static bool is_complete(Ptr<MultiPartModel> model) {
    // A null model, or one without parts, counts as complete, so it cannot hold the prop back for
    // ever.
    const bool has_files = model && model->part_count && model->parts->part;
    return !has_files || multi_part_model_is_ready(model);
}

GUEST_SUBSTITUTE(sub_0007ACC0, prop_object_is_ready);
bool prop_object_is_ready(Ptr<ActorRecord>, Ptr<PropStateRecord> state) {
    // Bound to the order of the table above: a new entry among the first nine changes which models
    // fall under which test.
    constexpr std::size_t always_there = 9;
    return std::ranges::all_of(models | std::views::take(always_there),
                               [&](const ModelOfSuffix& entry) { return is_complete(*state.*entry.model); }) &&
           std::ranges::none_of(models | std::views::drop(always_there),
                                [&](const ModelOfSuffix& entry) { return model_is_loading(*state.*entry.model); });
}

GUEST_FUNCTION(sub_0007ADD0, prop_object_get_state);
u8 prop_object_get_state(Ptr<ActorRecord> object) {
    if (!object) {
        return PropStateRecord::can_be_taken_up;  // who finds no free prop does not wait for it
    }
    const Ptr<PropStateRecord> state = state_of(object);
    return state ? state->state : u8{0};
}

GUEST_FUNCTION(sub_0007C7B0, prop_object_put_away);
void prop_object_put_away(Ptr<ActorRecord>& holder) {
    const Ptr<ActorRecord> object = holder;
    // The search in the table keeps out actors that are no props, whose controller would be
    // another kind of record and must not be written to as this one.
    if (!object || !state_of(object) || std::ranges::find(prop_objects, object) == prop_objects.end()) {
        return;
    }
    scene_frame_set_visible(object->frame, false);
    // Makes the prop idle for bring_out again. Its state stays as it was, since bring_out sets a
    // new one, and the holder keeps its pointer.
    state_of(object)->is_enabled = false;
    object->shown = ShownAs::nothing;
    light_table_release(object);
    light_pool_mark_all();
}

// What follows stands in for code of the game that nobody knows.

static void prepare(Ptr<ActorRecord>, Ptr<PropStateRecord> state) {
    state->grip = state->resting_offset = identity;
    // The update asks for this flag each frame, so the matrices are reset once and later values in
    // them survive.
    state->is_prepared = true;
}
GUEST_SUBSTITUTE(sub_0007A8F0, prepare);

/// The first prop that nobody uses appears where the character stands.
static Ptr<ActorRecord> bring_out(Ptr<ActorRecord> character) {
    // Free slots and actors without a record are passed over. A prop that is lost or at its place
    // is not enabled either, so its state has to be tested as well.
    const auto is_idle = [](Ptr<ActorRecord> prop) {
        const Ptr<PropStateRecord> state = prop ? state_of(prop) : nullptr;
        return state && !state->is_enabled && state->state != PropStateRecord::at_place &&
               state->state != PropStateRecord::lost;
    };
    const auto found = std::ranges::find_if(prop_objects, is_idle);
    if (found == prop_objects.end()) {
        return nullptr;
    }
    const Ptr<ActorRecord> prop = *found;
    const Ptr<PropStateRecord> state = state_of(prop);
    state->is_enabled = true;
    state->state = PropStateRecord::coming_out;
    prop->shown = ShownAs::body;
    // The prop becomes a sibling of the character before it is placed by the character's world
    // matrix, so the placing already works with the new parent.
    scene_frame_change_parent(prop->frame, scene_frame_parent(character->frame));
    scene_frame_place(prop->frame, scene_frame_world(character->frame));
    scene_frame_skip_blend(prop->frame);
    scene_frame_set_visible(prop->frame, true);
    // The update waits for the end of this animation before it lets the prop be taken up.
    if (state->hit_model) {
        multi_part_model_play_whole(state->hit_model, PlayMode::once, rate, 0);
    }
    hero_contact_registry_add(prop);
    return prop;
}
GUEST_SUBSTITUTE(sub_0007C690, bring_out);

static void enter_socket(Ptr<ActorRecord> object, Ptr<NamedObject> socket) {
    const Ptr<PropStateRecord> state = state_of(object);
    state->followed_object = socket;
    state->state = PropStateRecord::resting;
    // Starts the second of rest after which the update chooses the first variants.
    state->state_time = 0;
    if (state->resting_model) {
        multi_part_model_play_whole(state->resting_model, PlayMode::loop, rate, 0.2f);
    }
}
GUEST_SUBSTITUTE(sub_0007C960, enter_socket);

template <class Act>
static void for_each_prop_in(Ptr<NamedObject> socket, const Act& act) {
    for (const Ptr<ActorRecord> prop : prop_objects) {
        const Ptr<PropStateRecord> state = prop ? state_of(prop) : nullptr;
        if (state && state->followed_object == socket) {
            act(prop);
        }
    }
}

/// A socket shows one of its two models while it is filled, and the other one else.
static void fill(Ptr<NamedObject> socket, bool is_filled) {
    // The swap is not told is_filled, so which model shows depends on the one before: filling and
    // emptying have to alternate.
    multi_part_def_swap_and_play_whole(socket->models, PlayMode::once, rate, 0);
    if (const auto property = named_object_get_property(socket, active_property).as<f32>()) {
        *property = is_filled;
    }
}

static void restart(Ptr<NamedObject> socket) {
    if (socket->frame) {
        // The place is copied into the lambda once, and each prop of the socket gets the same one.
        for_each_prop_in(socket, [place = scene_frame_world(socket->frame)](Ptr<ActorRecord> prop) {
            scene_frame_place(prop->frame, place);
            scene_frame_skip_blend(prop->frame);
        });
    }
    fill(socket, true);
}
GUEST_SUBSTITUTE(sub_0007C810, restart);

static void stop(Ptr<NamedObject> socket) {
    fill(socket, false);
    for_each_prop_in(socket, named_object_show);
}
GUEST_SUBSTITUTE(sub_0007CA90, stop);

}  // namespace title
