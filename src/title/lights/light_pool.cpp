// The lights that characters and objects have for themselves. Each needs a room that is switched on, or the wish of its
// user to shine without.
#include "title/lights/light_pool.h"

#include <algorithm>

#include "guest/substitute.h"
#include "title/drawing/render_light.h"
#include "title/maths/scalar_math.h"
#include "title/rooms/room_table.h"
#include "title/scene/light_node.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"

namespace title {

// Lends lights from a fixed table of 600 slots, where a slot holds what its user asks for and, at
// times, a scene node. Taking a slot or setting its colour or vector writes only fields and flags.
// The update then looks at marked slots, creates or destroys their nodes as rooms are on or off,
// and copies changed values to the nodes. Setup must run before a slot is taken, and shutdown
// before the next setup, which forgets nodes without destroying them.
static std::span<LightPoolSlot> all_slots() {
    return light_pool;
}

GUEST_FUNCTION(sub_000E1A70, light_pool_init);
void light_pool_init() {
    std::ranges::fill(all_slots(), LightPoolSlot{});
    *lent_light_count = *light_pool_node_count = 0;
}

static void destroy_light(LightPoolSlot& slot) {
    // The node count falls only when there is a node, so a slot whose light is already gone may
    // come here again.
    if (slot.light) {
        --*light_pool_node_count;
        scene_frame_destroy(slot.light);
        slot.light = nullptr;
    }
}

GUEST_FUNCTION(sub_000E1AA0, light_pool_shutdown);
void light_pool_shutdown() {
    for (LightPoolSlot& slot : all_slots()) {
        // Only nodes go here. The slots stay marked as in use, and the lent count stands, until
        // light_pool_init clears both.
        if (slot.flags & LightPoolSlot::is_in_use) {
            destroy_light(slot);
        }
    }
}

static Ptr<LightPoolSlot> take(Ptr<SceneFrame> owner, LightPoolSlot::Flag kind) {
    const auto slots = all_slots();
    const auto free =
        std::ranges::find_if(slots, [](const LightPoolSlot& slot) { return !(slot.flags & LightPoolSlot::is_in_use); });
    if (free == slots.end()) {
        return nullptr;
    }
    // A new slot is black, has no node and waits for a look, so update() makes its node if the
    // owner's room is on. A directional light starts with flags 0x10 | 0x20 | 0x4 | 0x2 = 0x36.
    constexpr u8 flags = LightPoolSlot::is_in_use | LightPoolSlot::is_to_be_checked | LightPoolSlot::has_changed;
    *free = {.flags = static_cast<u8>(flags | kind), .vector = {0, 0, 1}, .owner = owner};
    ++*lent_light_count;
    return Ptr<LightPoolSlot>::of(*free);
}

GUEST_FUNCTION(sub_000E1AE0, light_pool_take_ambient);
Ptr<LightPoolSlot> light_pool_take_ambient(Ptr<SceneFrame> owner) {
    return take(owner, LightPoolSlot::is_kind_a);
}

GUEST_FUNCTION(sub_000E1B50, light_pool_take_directional);
Ptr<LightPoolSlot> light_pool_take_directional(Ptr<SceneFrame> owner) {
    return take(owner, LightPoolSlot::is_kind_b);
}

GUEST_FUNCTION(sub_000E1BC0, light_pool_free);
void light_pool_free(Ptr<LightPoolSlot> slot) {
    // Give a slot back only once, as the count falls with each call that gets one. Its other
    // fields stay until take() overwrites the whole slot.
    if (slot) {
        destroy_light(*slot);
        slot->flags &= ~LightPoolSlot::is_in_use;
        --*lent_light_count;
    }
}

GUEST_FUNCTION(sub_000E1C00, light_pool_set_colour);
void light_pool_set_colour(Ptr<LightPoolSlot> slot, const Vec3& colour, f32 factor) {
    if (!slot) {
        return;
    }
    const f32 channels[] = {colour.x, colour.y, colour.z};
    std::ranges::transform(channels, slot->colour, [=](f32 channel) {
        // Clamping comes first so that the value fits a byte: 0.5 times 1.5 is 0.75 and gives 191,
        // while 0.8 times 2 stops at 255.
        return static_cast<u8>(math_round_to_int(255 * std::clamp(channel * factor, 0.0f, 1.0f)));
    });
    slot->flags |= LightPoolSlot::has_changed;
}

GUEST_FUNCTION(sub_000E1CE0, light_pool_set_vector);
void light_pool_set_vector(Ptr<LightPoolSlot> slot, const Vec3& vector) {
    if (slot) {
        slot->vector = vector;
        slot->flags |= LightPoolSlot::has_changed;
    }
}

static void set(Ptr<LightPoolSlot> slot, LightPoolSlot::Flag flag, bool on) {
    slot->flags = static_cast<u8>((on ? slot->flags | flag : slot->flags & ~flag) | LightPoolSlot::has_changed);
}

GUEST_FUNCTION(sub_000E1D10, light_pool_is_shown);
bool light_pool_is_shown(Ptr<LightPoolSlot> slot) {
    return slot && slot->flags & LightPoolSlot::is_shown;
}

GUEST_FUNCTION(sub_000E1D30, light_pool_set_shown);
void light_pool_set_shown(Ptr<LightPoolSlot> slot, bool shown) {
    if (slot) {
        set(slot, LightPoolSlot::is_shown, shown);
    }
}

/// The game's own code may rely on the light being in its slot, but nobody knows whether it hands the slot over here.
static Ptr<LightNode> create_light(Ptr<LightPoolSlot> slot, LightParams::Kind kind, Ptr<char> name) {
    ++*light_pool_node_count;
    const Ptr<LightNode> light = light_node_create(name, {.kind = kind, .alpha = 1, .strength = 1});
    // The subtraction is unsigned, so an address below the pool becomes a huge offset and fails
    // the range test. Offset 48 is the third slot; 50 lies inside a slot, so the node is only
    // returned.
    const u32 offset = slot.address - light_pool.address;
    if (offset < all_slots().size_bytes() && offset % sizeof(LightPoolSlot) == 0) {
        slot->light = light;
    }
    return light;
}

GUEST_FUNCTION(sub_000E19D0, light_pool_create_ambient);
Ptr<LightNode> light_pool_create_ambient(Ptr<LightPoolSlot> slot) {
    return create_light(slot, LightParams::ambient, Text{0x20A0A8, "la"});
}

GUEST_FUNCTION(sub_000E1A20, light_pool_create_directional);
Ptr<LightNode> light_pool_create_directional(Ptr<LightPoolSlot> slot) {
    return create_light(slot, LightParams::directional, Text{0x20A0AC, "lb"});
}

/// Lets the slot's light shine on its owner.
static void light_owner(LightPoolSlot& slot) {
    const auto create =
        slot.flags & LightPoolSlot::is_kind_b ? light_pool_create_directional : light_pool_create_ambient;
    // A slot has at most one node, and none without an owner to link it to. The raised has_changed
    // makes update() write colour and vector to the new node.
    if (!slot.light && slot.owner) {
        slot.light = create(Ptr<LightPoolSlot>::of(slot));
        scene_frame_link_add(slot.owner, slot.light, SceneLink::to_light);
        slot.flags |= LightPoolSlot::has_changed;
    }
}

GUEST_FUNCTION(sub_000E1D60, light_pool_set_active);
void light_pool_set_active(Ptr<LightPoolSlot> slot, bool active) {
    if (!slot) {
        return;
    }
    // When the flag goes from off to on, the node is created at once, even if the room is off.
    // Switching back destroys nothing here; the node stays until a look finds its room off.
    if (active && !(slot->flags & LightPoolSlot::outlives_room)) {
        light_owner(*slot);
    }
    set(slot, LightPoolSlot::outlives_room, active);
}

GUEST_FUNCTION(sub_000E2030, light_pool_mark_all);
void light_pool_mark_all() {
    for (LightPoolSlot& slot : all_slots()) {
        slot.flags |= LightPoolSlot::is_to_be_checked;
    }
}

GUEST_FUNCTION(sub_000E2060, light_pool_mark_room);
void light_pool_mark_room(Ptr<RoomRecord> room) {
    constexpr u8 mask = LightPoolSlot::is_in_use | LightPoolSlot::outlives_room;
    for (LightPoolSlot& slot : all_slots()) {
        // A null room must be ruled out, or it would match slots whose owner lies in no room.
        // Slots that outlive their room don't depend on its state and are passed over.
        if (room && (slot.flags & mask) == LightPoolSlot::is_in_use && room_find_by_frame(slot.owner) == room) {
            slot.flags |= LightPoolSlot::is_to_be_checked;
        }
    }
}

// ---- For images without the game's own code ----

static bool may_shine(const LightPoolSlot& slot) {
    const Ptr<RoomRecord> room = room_find_by_frame(slot.owner);
    return slot.flags & LightPoolSlot::outlives_room || (room && room->is_active);
}

static void refresh_slot(LightPoolSlot& slot) {
    if (!may_shine(slot)) {
        destroy_light(slot);
    }
}
GUEST_SUBSTITUTE(sub_000E1DC0, refresh_slot);

/// Gives the slot's light its colour and direction.
static void apply_changes(LightPoolSlot& slot) {
    const auto& [red, green, blue] = slot.colour;
    // Starting from the node's present params keeps its kind, alpha and strength.
    LightParams params = slot.light->params;
    params.colour = Vec3{static_cast<f32>(red), static_cast<f32>(green), static_cast<f32>(blue)} * (1 / 255.0f);
    light_node_set_params(slot.light, params);
    Mat4 place = identity;
    // Only the third axis changes. It takes the vector as it was set, without scaling it to length
    // 1.
    place.axis(2) = slot.vector;
    scene_frame_place(slot.light, place);
    scene_frame_skip_blend(slot.light);
    slot.flags &= ~LightPoolSlot::has_changed;
}

static void update() {
    for (LightPoolSlot& slot : all_slots()) {
        if (!(slot.flags & LightPoolSlot::is_in_use)) {
            continue;
        }
        if (slot.flags & LightPoolSlot::is_to_be_checked) {
            // The look comes before the transfer, so a node made here gets its colour and vector
            // in the same pass.
            refresh_slot(slot);
            if (may_shine(slot)) {
                light_owner(slot);
            }
            slot.flags &= ~LightPoolSlot::is_to_be_checked;
        }
        // Without a node has_changed stays up, so values set while the room is off wait for the
        // next node.
        if (slot.light && slot.flags & LightPoolSlot::has_changed) {
            apply_changes(slot);
        }
    }
}
GUEST_SUBSTITUTE(sub_000E20B0, update);

}  // namespace title
