// Each object with a shadow has a light for it that shines on nothing, and is placed as the nearest light of the level.
#include "title/objects/character_shadow.h"

#include <optional>

#include "guest/substitute.h"
#include "title/drawing/gamma_ramp.h"
#include "title/drawing/render_light.h"
#include "title/files/file_stream.h"
#include "title/lights/light_table_lighting.h"
#include "title/maths/matrix_builders.h"
#include "title/objects/named_objects.h"
#include "title/objects/still_objects.h"
#include "title/rooms/room_table.h"
#include "title/scene/light_node.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/scene/scene_models.h"
#include "title/shadows/shadow_caster.h"
#include "title/shadows/shadow_pass.h"
#include "title/shadows/shadow_record.h"
#include "title/system/text_compare.h"

namespace title {

namespace {

constexpr Text group_name{0x201B08, "group"};
// Measured along the ray, so the negative value puts the light before the object: with a ray
// straight down it hangs 300 units above.
constexpr Number light_distance{0x206780, -300};

// Texels along each side of a shadow's picture
constexpr u16 picture_edge = 128, group_picture_edge = 256;

auto all_entries() {
    return character_shadows;
}

// Gives the first match as a pointer into the table itself, so callers change the entry through
// it, or null without a match.
template <class Test>
CharacterShadowEntry* find_entry(Test test) {
    const auto entries = all_entries();
    const auto entry = std::ranges::find_if(entries, test);
    return entry != entries.end() ? &*entry : nullptr;
}

// The light has to be tested too, since release_light leaves the old object in a free entry.
CharacterShadowEntry* find_entry_of(Ptr<NamedObject> object) {
    return find_entry([=](const CharacterShadowEntry& entry) { return entry.light && entry.object == object; });
}

/// A light that looks down from the origin.
Ptr<LightNode> create_light() {
    constexpr Text character_shadow_name{0x20CA50, "sha"};
    const LightParams params{.kind = LightParams::directional, .strength = 1};
    const Ptr<LightNode> light = light_node_create(character_shadow_name, params);
    if (light) {
        constexpr f32 quarter_turn = 1.5707952f;
        Mat4 place = identity;
        // The pitch of a quarter turn points the light's third axis, along which it shines,
        // downwards.
        mat4_set_euler_angles(place, quarter_turn, 0, 0);
        scene_frame_place(light, place);
        scene_frame_skip_blend(light);
    }
    return light;
}

// Without a part name the whole object is marked. A name that is not found marks nothing.
void mark_caster(Ptr<NamedObject> object, Ptr<char> part_name, bool on) {
    const Ptr<SceneFrame> caster =
        part_name ? scene_frame_find(object->frame, part_name, own_parts_only) : object->frame;
    if (caster) {
        shadow_caster_mark(caster, on);
    }
}

// A frame that stands in no room counts as not active.
bool is_in_active_room(Ptr<SceneFrame> frame) {
    const Ptr<RoomRecord> room = room_find_by_frame(frame);
    return room && room->is_active;
}

// A null light is what makes an entry free. Object, count and flags stay behind until
// character_shadow_add writes the entry anew.
void release_light(CharacterShadowEntry& entry) {
    scene_frame_destroy(entry.light);
    entry.light = nullptr;
}

/// The strongest directional light that is linked to the object; null without one.
Ptr<LightNode> find_linked_light(Ptr<NamedObject> object) {
    Ptr<LightNode> strongest;
    // Starts at the object and climbs through its parents, so lights linked to a frame above it
    // count as well.
    for (Ptr<SceneFrame> frame = object->frame; frame; frame = scene_frame_parent(frame)) {
        for (Ptr<SceneLink> link = frame->links[SceneLink::to_light]; link; link = link->next) {
            const auto light = link->frame.as<LightNode>();
            // Only a greater strength replaces the light found so far. Of two lights with 0.5
            // each, the one met first wins, which is the one linked nearer to the object.
            if (light->params.kind == LightParams::directional &&
                (!strongest || light->params.strength > strongest->params.strength)) {
                strongest = light;
            }
        }
    }
    return strongest;
}

// The light table goes first, and linked lights are searched only when it gives no direction. The
// third axis of a light is the way it shines, just as place_by_light sets it.
std::optional<Vec3> find_ray(Ptr<NamedObject> object) {
    if (const auto direction = light_table_strongest_direction(object->frame)) {
        return direction;
    }
    const Ptr<LightNode> light = find_linked_light(object);
    return light ? std::optional(scene_frame_world(light).axis(2)) : std::nullopt;
}

/// The shadow falls away from the light, though never far. Without a light, it lies right below the object until there
/// is one.
bool place_by_light(Ptr<NamedObject> object, Ptr<LightNode> light) {
    constexpr f32 flattest = -0.5f;
    const std::optional<Vec3> found = find_ray(object);
    Vec3 ray = found.value_or(Vec3{0, -1, 0});
    // Caps the height before the vector is normalised: a level ray (1, 0, 0) becomes (1, -0.5, 0)
    // and then about (0.89, -0.45, 0), while (0.6, -0.8, 0) stays as it is. The ray can thus never
    // run along the x axis, where the cross product below would be zero.
    ray.y = std::min(ray.y, flattest);
    normalise(ray);
    Mat4 place = identity;
    place.axis(2) = ray;
    // Builds three axes at right angles around the ray. For (0, -1, 0) the second becomes (0, 0,
    // 1) and the first (1, 0, 0).
    place.axis(1) = normalised(cross(ray, {1, 0, 0}));
    place.axis(0) = cross(place.axis(1), ray);
    place.translation() = scene_frame_world(object->frame).translation() + ray * static_cast<f32>(light_distance);
    scene_frame_place(light, place);
    scene_frame_skip_blend(light);
    // The light has been placed in either case. False tells that the ray was only the default,
    // which keeps a request open in character_shadows_update.
    return found.has_value();
}

}  // namespace

GUEST_SUBSTITUTE(sub_0013C1A0, place_by_light);

constexpr Ptr<u32> shadow_level_state{0x356070};  // cleared at level set-up, used by character_shadow_level_callback

GUEST_FUNCTION(sub_0013B8B0, character_shadows_create);
void character_shadows_create() {
    *shadow_level_callback = character_shadow_level_callback;
    *shadow_filter = character_shadow_filter;
    // Entries are emptied without destroying their lights, so character_shadows_release has to
    // come before this when the table is in use.
    for (CharacterShadowEntry& entry : all_entries()) {
        entry.object = nullptr;
        entry.light = nullptr;
    }
    *shadow_level_state = 0;
}

GUEST_FUNCTION(sub_0013B8F0, character_shadows_release);
void character_shadows_release() {
    *shadow_level_callback = nullptr;
    *shadow_filter = nullptr;
    for (CharacterShadowEntry& entry : all_entries()) {
        if (entry.light) {
            release_light(entry);
        }
    }
}

GUEST_FUNCTION(sub_0013BAE0, character_shadow_add);
void character_shadow_add(Ptr<NamedObject>, Ptr<NamedObject> object, Ptr<char> part_name) {
    // A known object only gets its count raised: the part name of a later call is not looked at,
    // and no second light is made.
    if (CharacterShadowEntry* known = find_entry_of(object)) {
        ++known->use_count;
        return;
    }
    CharacterShadowEntry* entry = find_entry([](const CharacterShadowEntry& other) { return !other.light; });
    // The free entry is sought first, so a full table creates no light that nobody would own.
    const Ptr<LightNode> light = entry ? create_light() : nullptr;
    if (!light) {
        return;
    }
    // Still objects start with both flags, 0x2 and 0x4, together 6. The first successful placing
    // leaves 2, and their light then rests until character_shadows_request makes it 6 again.
    // Others have 0 and are placed in each update.
    const bool stands_still = is_still_object(object->name);
    *entry = {object, light, 1,
              static_cast<u16>(stands_still ? CharacterShadowEntry::on_request | CharacterShadowEntry::requested : 0)};
    mark_caster(object, part_name, true);
    shadow_params_mark_all();
}

GUEST_FUNCTION(sub_0013BC50, character_shadow_remove);
u32 character_shadow_remove(Ptr<NamedObject>, Ptr<NamedObject> object, Ptr<char> part_name) {
    CharacterShadowEntry* entry = find_entry_of(object);
    if (!entry) {
        return 0;
    }
    // Two adds need two removes: the count goes from 2 to 1 and then to 0, where the light goes.
    // The last call must name the same part as the first add, since that is the part that was
    // marked.
    if (--entry->use_count == 0) {
        mark_caster(object, part_name, false);
        release_light(*entry);
    }
    // Still valid after the release, which clears only the light, so the last use returns 0.
    return entry->use_count;
}

GUEST_FUNCTION(sub_0013BCF0, character_shadow_set_parameters);
void character_shadow_set_parameters(Ptr<NamedObject> object, f32 near_distance, f32 far_distance, s32 flags) {
    constexpr Number shadow_size_scale{0x20CA54, 0.01};  // from a script's distances to those of shadows
    const Ptr<SceneFrame> caster = object->frame;
    const bool is_group = text_equals(object->name, group_name);
    // Distances of 500 and 1000 from a script become 5 and 10 here.
    shadow_params_set(caster, static_cast<f32>(near_distance * shadow_size_scale),
                      static_cast<f32>(far_distance * shadow_size_scale), is_group ? group_picture_edge : picture_edge);
    shadow_params_mark_all();
    shadow_params_set_intensity(caster, 1);
    // Only the lowest eight bits of the flags get through.
    shadow_params_set_flags(caster, static_cast<u8>(flags));
}

GUEST_FUNCTION(sub_0013C650, character_shadows_update);
void character_shadows_update() {
    for (CharacterShadowEntry& entry : all_entries()) {
        // A free entry may still hold an old object, so the object is read only when there is a
        // light.
        const Ptr<SceneFrame> frame = entry.light ? entry.object->frame : nullptr;
        if (!frame || entry.object->flags & NamedObject::frozen || frame->is(SceneFrame::hidden) ||
            !is_in_active_room(frame)) {
            // A skipped entry keeps its request, so a still object that is hidden now is placed
            // once it can be seen again.
            continue;
        }
        const bool is_wanted =
            !(entry.flags & CharacterShadowEntry::on_request) || entry.flags & CharacterShadowEntry::requested;
        // The request is dropped only after a successful placing. Until a light is found, the
        // object is tried again in each update.
        if (is_wanted && character_shadow_place(entry.object, entry.light)) {
            entry.flags &= static_cast<u16>(~CharacterShadowEntry::requested);
        }
    }
}

GUEST_FUNCTION(sub_0013B9F0, character_shadows_render);
void character_shadows_render() {
    std::vector<Ptr<SceneLink>> lights;  // of the casters, which are drawn without them
    for (const CharacterShadowEntry& entry : all_entries()) {
        const Ptr<SceneFrame> frame = entry.light && entry.object ? entry.object->frame : nullptr;
        if (!frame || !is_in_active_room(frame)) {
            continue;
        }
        shadow_pass_request(entry.light, frame);
        for (Ptr<SceneLink> link = frame->links[SceneLink::to_light]; link; link = link->next) {
            // Links that are hidden already are left out of the list, or the loop at the end would
            // show lights that were hidden before this call.
            if (!(link->flags & SceneLink::hidden)) {
                link->flags |= SceneLink::hidden;
                lights.push_back(link);
            }
        }
    }
    // The requests gathered above are drawn here, while the links are still hidden. They may be
    // shown again only afterwards.
    shadow_pass_render_chosen();
    for (const Ptr<SceneLink> link : lights) {
        link->flags &= static_cast<u16>(~SceneLink::hidden);
    }
}

GUEST_FUNCTION(sub_0013C700, character_shadows_request);
void character_shadows_request(u32 value) {
    for (CharacterShadowEntry& entry : all_entries()) {
        // Entries without this flag need no request, as each update places them anyway. Free
        // entries may be flagged too, without effect, since a new use overwrites their flags.
        if (entry.flags & CharacterShadowEntry::on_request) {
            entry.flags |= CharacterShadowEntry::requested;
        }
    }
    *shadow_request_value = value;
}

GUEST_FUNCTION(sub_0013C6F0, character_shadow_release_images);
void character_shadow_release_images() {
    shadow_instance_destroy_all();
}

// Any room will do here, active or not, and the light plays no part. The test for an active room
// is made in character_shadows_render.
GUEST_FUNCTION(sub_0013B880, character_shadow_filter);
bool character_shadow_filter(Ptr<LightNode>, Ptr<SceneFrame> caster) {
    return static_cast<bool>(room_find_by_frame(caster));
}

}  // namespace title
