// Keeps the models of objects that can pass an effect on to one another.
#include "title/effects/screen/zone_owner_table.h"

#include "title/effects/classes/effect_b07_facing_square.h"
#include "title/effects/classes/effect_b34_winding_ribbons.h"
#include "title/effects/classes/effect_b36_flickering_square.h"
#include "title/effects/classes/effect_b37_coloured_ribbons.h"
#include "title/effects/classes/effect_b38_green_rings.h"
#include "title/effects/effect_list.h"
#include "title/objects/named_objects.h"
#include "title/scene/node_type.h"
#include "title/scene/scene_frame.h"
#include "title/system/heap.h"

#include <algorithm>

#include "guest/substitute.h"

namespace title {

// Eight fixed records tie an owner object to the object that carries its effect for now. Attaching
// walks the carrier's frame tree twice, to count its models and then to collect them in an array
// that the record owns, and hangs the record's frame under the carrier. Attaching null undoes
// this: the frame goes back to the owner and the array is freed.
static std::span<ZoneOwner> all_owners() {
    return items(zone_owners, 8);
}

// Elements

/// Calls `visit` with each model of a frame tree, leaving out what only visits it.
static void visit_models(Ptr<SceneFrame> frame, auto visit) {
    if (frame->type == *model_node_type) {
        visit(frame);
    }
    for (Ptr<SceneLink> link = frame->links[SceneLink::to_child]; link; link = link->next) {
        // Frames that move_frame hangs in a tree are visitors, so they do not count as models of
        // the carrier.
        if (!(link->flags & SceneLink::is_visitor)) {
            visit_models(link->frame, visit);
        }
    }
}

GUEST_FUNCTION(sub_000DED20, zone_element_count)
u32 zone_element_count(Ptr<SceneFrame> frame, u32 count) {
    // Adds to the count passed in; for a whole tree it starts at 0.
    visit_models(frame, [&](Ptr<SceneFrame>) { ++count; });
    return count;
}

GUEST_FUNCTION(sub_000DE050, zone_element_collect)
u32 zone_element_collect(Ptr<SceneFrame> frame, Ptr<ZoneElement> elements, u32 index) {
    // Writes without a bound. The array must have room for what zone_element_count found, and the
    // tree must not change in between.
    visit_models(frame, [&](Ptr<SceneFrame> model) { elements[index++].frame = model; });
    return index;
}

GUEST_FUNCTION(sub_000DDFF0, zone_effect_set_off)
void zone_effect_set_off(Ptr<SceneFrame> frame, bool off) {
    constexpr Ptr<u32> classes[] = {effect_b34_node_type, effect_b36_node_type, effect_b37_node_type,
                                    effect_b07_node_type, effect_b38_node_type};
    if (std::ranges::any_of(classes, [&](Ptr<u32> type) { return frame->type == *type; })) {
        effect_object_set_off(frame.as<EffectObject>(), off);
    }
    // Unlike visit_models this follows visitor links too, and so reaches effects that were hung
    // under a carrier.
    for (Ptr<SceneLink> link = frame->links[SceneLink::to_child]; link; link = link->next) {
        zone_effect_set_off(link->frame, off);
    }
}

// Owners

static void move_frame(Ptr<SceneFrame> frame, Ptr<SceneFrame> from, Ptr<SceneFrame> to) {
    if (frame && from && to) {
        scene_frame_unlink(from, frame);
        scene_frame_attach_as_local(to, frame, SceneLink::is_visitor);
    }
}

static void free_elements(ZoneOwner& owner) {
    heap_free(owner.elements);
    owner.elements = nullptr;
    owner.element_count = 0;
}

GUEST_FUNCTION(sub_000DE310, zone_owner_attach)
void zone_owner_attach(Ptr<NamedObject> owner, Ptr<NamedObject> object) {
    for (ZoneOwner& record : all_owners()) {
        if (!owner || record.owner != owner) {
            continue;
        }
        // A record that has a carrier ignores another object until a call with null has detached
        // it.
        if (object && !record.carrier) {
            record.carrier = object;
            record.elements = heap_new<ZoneElement>(zone_element_count(object->frame, 0));
            // Without memory the count stays 0, but the carrier is still set and the frame still
            // moves.
            record.element_count = record.elements ? zone_element_collect(object->frame, record.elements, 0) : 0;
            move_frame(record.frame, owner->frame, object->frame);
        } else if (!object && record.carrier) {
            // Reads the carrier's frame, so it must run before the carrier is cleared.
            move_frame(record.frame, record.carrier->frame, owner->frame);
            free_elements(record);
            record.carrier = nullptr;
        }
    }
}

GUEST_FUNCTION(sub_000DEA70, zone_owner_reset_draw)
void zone_owner_reset_draw() {
    for (ZoneOwner& owner : all_owners()) {
        owner.draw_state = 0;
    }
}

static void empty_table() {
    std::ranges::fill(all_owners(), ZoneOwner{});
}
GUEST_SUBSTITUTE(sub_000DE2C0, empty_table)

static void free_table() {
    // Must come first, as empty_table overwrites the pointers.
    std::ranges::for_each(all_owners(), free_elements);
    empty_table();
}
GUEST_SUBSTITUTE(sub_000DE300, free_table)

}  // namespace title
