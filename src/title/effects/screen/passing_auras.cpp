// Keeps the models of objects that can pass an effect on to one another.
//
// The game runs its own code for most of this: what stands here is for other titles.
#include "title/effects/screen/passing_auras.h"

#include <algorithm>

#include "guest/substitute.h"
#include "title/effects/effect_list.h"
#include "title/effects/ribbons/coloured_ribbons.h"
#include "title/effects/ribbons/darkening_ribbons.h"
#include "title/effects/rings/green_rings.h"
#include "title/effects/sprites/facing_picture.h"
#include "title/effects/sprites/flickering_square.h"
#include "title/objects/named_objects.h"
#include "title/scene/node_type.h"
#include "title/scene/scene_frame.h"
#include "title/system/heap.h"

namespace title {

// Moves a frame between an owner and the object that carries its effect, and keeps with each
// record an array of the carrier's models. The array is made in two walks over the carrier's frame
// tree, one to count and one to store, so both must meet the same frames. A record is free while
// its owner is null, and its carrier tells on which object the frame hangs. The rest switches
// effects in a tree, resets the draw state and empties or frees the table.
static std::span<PassingAura> all_owners() {
    return passing_auras;
}

// Elements

/// Calls `visit` with each model of a frame tree, leaving out what only visits it.
static void visit_models(Ptr<SceneFrame> frame, auto visit) {
    if (frame->type == *model_node_type) {
        visit(frame);
    }
    // Visitors are skipped, and move_frame attaches an aura's frame as one, so an aura does not
    // count among the models of the object it hangs on.
    scene_frame_for_each_child(frame, SceneLink::is_visitor,
                               [&](Ptr<SceneFrame> child) { visit_models(child, visit); });
}

u32 aura_model_count(Ptr<SceneFrame> frame, u32 count) {
    visit_models(frame, [&](Ptr<SceneFrame>) { ++count; });
    return count;
}

u32 aura_model_collect(Ptr<SceneFrame> frame, Ptr<AuraModel> elements, u32 index) {
    visit_models(frame, [&](Ptr<SceneFrame> model) { elements[index++].frame = model; });
    return index;
}

GUEST_FUNCTION(sub_000DDFF0, aura_effects_set_off);
void aura_effects_set_off(Ptr<SceneFrame> frame, bool off) {
    constexpr Ptr<u32> classes[] = {darkening_ribbons_node_type, flickering_square_node_type,
                                    coloured_ribbons_node_type, facing_picture_node_type, green_rings_node_type};
    if (std::ranges::any_of(classes, [&](Ptr<u32> type) { return frame->type == *type; })) {
        effect_object_set_off(frame.as<EffectObject>(), off);
    }
    // No link flag is given here, unlike in visit_models, and the walk goes on below a frame that
    // matched.
    scene_frame_for_each_child(frame, 0, [&](Ptr<SceneFrame> child) { aura_effects_set_off(child, off); });
}

// Owners

static void move_frame(Ptr<SceneFrame> frame, Ptr<SceneFrame> from, Ptr<SceneFrame> to) {
    if (frame && from && to) {
        scene_frame_unlink(from, frame);
        scene_frame_attach_as_local(to, frame, SceneLink::is_visitor);
    }
}

static void free_elements(PassingAura& owner) {
    heap_free(owner.elements);
    owner.elements = nullptr;
    owner.element_count = 0;
}

GUEST_FUNCTION(sub_000DE310, passing_aura_attach);
void passing_aura_attach(Ptr<NamedObject> owner, Ptr<NamedObject> object) {
    for (PassingAura& record : all_owners()) {
        // Free records have a null owner, so a null argument must not be compared with them.
        if (!owner || record.owner != owner) {
            continue;
        }
        // A record that is already carried stays with its carrier: to reach a third object it must
        // first be passed back with null.
        if (object && !record.carrier) {
            record.carrier = object;
            record.elements = heap_new<AuraModel>(aura_model_count(object->frame, 0));
            // Without memory the count is 0 to agree with the null array, but the frame still
            // moves.
            record.element_count = record.elements ? aura_model_collect(object->frame, record.elements, 0) : 0;
            move_frame(record.frame, owner->frame, object->frame);
        } else if (!object && record.carrier) {
            // The carrier is still needed here to find the frame, so it is cleared last.
            move_frame(record.frame, record.carrier->frame, owner->frame);
            free_elements(record);
            record.carrier = nullptr;
        }
    }
}

GUEST_FUNCTION(sub_000DEA70, passing_aura_reset_draw);
void passing_aura_reset_draw() {
    for (PassingAura& owner : all_owners()) {
        owner.draw_state = 0;
    }
}

// The game sizes its lists with its own code for these.
GUEST_SUBSTITUTE(sub_000DED20, aura_model_count);
GUEST_SUBSTITUTE(sub_000DE050, aura_model_collect);

static void empty_table() {
    std::ranges::fill(all_owners(), PassingAura{});
}
GUEST_SUBSTITUTE(sub_000DE2C0, empty_table);

static void free_table() {
    // The arrays go first, since emptying the table loses their pointers.
    std::ranges::for_each(all_owners(), free_elements);
    empty_table();
}
GUEST_SUBSTITUTE(sub_000DE300, free_table);

}  // namespace title
