// A sector is drawn as far as the openings between it and the camera show it. Of each opening, the rectangle around it
// on the picture counts.
#include "title/scene/scene_traversal.h"

#include <algorithm>
#include <array>
#include <map>
#include <optional>

#include "title/maths/bounding_box.h"
#include "title/scene/camera_node.h"
#include "title/scene/light_node.h"
#include "title/scene/portal_clip.h"
#include "title/scene/portal_node.h"
#include "title/scene/scene_draw_list.h"
#include "title/scene/scene_frame_placement.h"
#include "title/scene/scene_models.h"

namespace title {

namespace {

constexpr u32 deepest_sector = 32;

/// A rectangle of the camera's picture, by the places that it shows at a distance of 1.
struct ViewWindow {
    Vec2 low, high;
};

using ViewPlanes = std::array<Vec4, 6>;

bool is_parallel(const CameraNode& camera) {
    return camera.view_flags & CameraLens::is_parallel;
}

ViewWindow whole_picture(const CameraNode& camera) {
    const f32 distance = is_parallel(camera) ? camera.parallel_distance : 1;
    const Vec2 high{distance / camera.x_scale, distance / camera.y_scale};
    return {{-high.x, -high.y}, high};
}

ViewPlanes planes_around(const ViewWindow& window, const CameraNode& camera) {
    const auto side = [&](f32 x, f32 y, f32 limit) -> Vec4 {
        if (is_parallel(camera)) {
            return {x, y, 0, -limit};
        }
        const Vec3 normal = normalised(Vec3{x, y, -limit});
        return {normal.x, normal.y, normal.z, 0};
    };
    return {side(-1, 0, -window.low.x), side(1, 0, window.high.x),         side(0, -1, -window.low.y),
            side(0, 1, window.high.y),  Vec4{0, 0, -1, camera.near_plane}, Vec4{0, 0, 1, -camera.far_plane}};
}

void walk_window(Ptr<SceneFrame> sector, const ViewWindow& window) {
    const GuestLocal<ViewPlanes> planes(planes_around(window, **scene_camera));
    const GuestLocal<u32> plane_count(static_cast<u32>(planes->size()));
    scene_traversal_walk_sector(sector, 1, plane_count, planes.ptr().as<Vec4>());
}

/// What a sector's openings show of the sectors behind them.
class Openings {
  public:
    Openings(u32 group_count, Ptr<u32> plane_counts, Ptr<Vec4> planes)
        : group_count_(group_count), plane_counts_(plane_counts), planes_(planes) {}

    void add(Ptr<PortalNode> portal) {
        const Ptr<SceneFrame> sector = portal_node_get_attached(portal);
        Mat4 world;
        scene_frame_interpolated_matrix(portal, world);
        for (const PortalOutline& outline : items(portal->outlines, sector ? portal->outline_count : 0)) {
            if (const auto window = window_of(outline, world * rigid_inverse(*scene_camera_world))) {
                const auto [place, is_new] = windows_.try_emplace(sector.address, *window);
                ViewWindow& whole = place->second;
                whole.low = {std::min(whole.low.x, window->low.x), std::min(whole.low.y, window->low.y)};
                whole.high = {std::max(whole.high.x, window->high.x), std::max(whole.high.y, window->high.y)};
            }
        }
    }

    void walk() const {
        for (const auto& [sector, window] : windows_) {
            walk_window(Ptr<SceneFrame>{sector}, window);
        }
    }

  private:
    std::optional<ViewWindow> window_of(const PortalOutline& outline, const Mat4& to_camera) const {
        if (outline.point_count > clip_point_limit) {
            return whole_picture(**scene_camera);
        }
        const GuestLocal<Vec4[clip_point_limit]> points;
        BoundingBox box;
        for (u32 i = 0; i < outline.point_count; ++i) {
            (*points)[i].xyz() = transform(outline.points[i].xyz(), to_camera);
            box.add((*points)[i].xyz());
        }
        // Whoever stands in the opening sees all through it, though most of it lies in front of the near plane.
        const f32 near_plane = (*scene_camera)->near_plane;
        const auto is_at_camera = [&](f32 low, f32 high) { return low < near_plane && high > -near_plane; };
        if (is_at_camera(box.low.x, box.high.x) && is_at_camera(box.low.y, box.high.y) &&
            is_at_camera(box.low.z, box.high.z)) {
            return whole_picture(**scene_camera);
        }
        const GuestLocal<PortalOutline> seen(
            {.point_count = outline.point_count, .points = points.ptr().template as<Vec4>()});
        const u32 count = portal_clip_outline(seen, group_count_, plane_counts_, planes_);
        return count > 2 ? std::optional(window_around(items(clip_points, count))) : std::nullopt;
    }

    static ViewWindow window_around(std::span<const Vec4> points) {
        BoundingBox box;
        for (const Vec4& point : points) {
            const f32 distance = is_parallel(**scene_camera) ? 1 : point.z;
            box.add(Vec3{point.x / distance, point.y / distance, 0});
        }
        return {{box.low.x, box.low.y}, {box.high.x, box.high.y}};
    }

    u32 group_count_;
    Ptr<u32> plane_counts_;
    Ptr<Vec4> planes_;
    std::map<u32, ViewWindow> windows_;  // by the sector's address
};

bool is_in_view(Ptr<SceneFrame> node, const Mat4& world, u32 group_count, Ptr<u32> plane_counts, Ptr<Vec4> planes) {
    if (*scene_is_mirrored) {
        return true;
    }
    if (node->is(SceneFrame::culled_by_sphere)) {
        return model_renderer_is_visible(node.as<ModelInstance>(), world, group_count, plane_counts.get(),
                                         planes.get());
    }
    return !node->is(SceneFrame::culled_by_box) ||
           draw_list_box_visible(node, world, group_count, plane_counts, planes);
}

}  // namespace

GUEST_FUNCTION(sub_001787F0, scene_traversal_draw)
void scene_traversal_draw(Ptr<CameraNode> camera) {
    scene_traversal_set_up(camera);
    draw_list_flush();
}

GUEST_FUNCTION(sub_001783B0, scene_traversal_set_up)
void scene_traversal_set_up(Ptr<CameraNode> camera) {
    *scene_camera = camera;
    scene_frame_invalidate_hooked();
    const u32 was_mirrored = std::exchange(*scene_is_mirrored, 0);  // the camera stays where it is
    scene_frame_interpolated_matrix(camera, *scene_camera_world);
    *scene_is_mirrored = was_mirrored;
    render_set_view(camera, *scene_camera_world);
    render_set_viewport(-1, 1, -1, 1);
    *sector_depth = 0;
    walk_window(scene_frame_sector(camera), whole_picture(*camera));
    ++*search_count;
    render_set_viewport(-1, 1, -1, 1);
}

GUEST_FUNCTION(sub_00177FE0, scene_traversal_walk_sector)
void scene_traversal_walk_sector(Ptr<SceneFrame> sector, u32 group_count, Ptr<u32> plane_counts, Ptr<Vec4> planes) {
    if (*sector_depth == deepest_sector) {
        return;
    }
    ++*sector_depth;
    light_node_clear_active();
    for (Ptr<ParentLink> link = sector->parent_link(); link; link = link->frame->parent_link()) {
        light_node_push_linked(link->frame);
    }
    Openings openings(group_count, plane_counts, planes);
    {
        const GuestLocal<Ptr<SceneFrame>[portal_limit]> portals;
        const auto found = portals.ptr().as<Ptr<SceneFrame>>();
        const u32 count = scene_traversal_walk_node(sector, found, 0, group_count, plane_counts, planes, nullptr);
        for (const Ptr<SceneFrame> portal : items(found, count)) {
            openings.add(portal.as<PortalNode>());
        }
    }
    openings.walk();
    --*sector_depth;
}

GUEST_FUNCTION(sub_00177E50, scene_traversal_walk_node)
u32 scene_traversal_walk_node(Ptr<SceneFrame> node, Ptr<Ptr<SceneFrame>> portals, u32 portal_count, u32 group_count,
                              Ptr<u32> plane_counts, Ptr<Vec4> planes, const Mat4* matrix) {
    if (node->visit_mark == *search_count) {
        return portal_count;
    }
    node->visit_mark = *search_count;
    Mat4 world;
    if (matrix) {
        world = *matrix;
    } else {
        scene_frame_interpolated_matrix(node, world);
    }
    const NodeType& type = node_types[node->type];
    const u32 light_count = light_node_push_linked(node);
    if (node->flags & (SceneFrame::hidden | SceneFrame::not_listed)) {
        ++*hidden_node_count;
    } else {
        ++*drawn_node_count;
        if (const auto draw = type.draw.as<NodeDraw>()) {
            if (is_in_view(node, world, group_count, plane_counts, planes)) {
                draw(node, world, false);
            } else {
                ++*culled_node_count;
            }
        }
    }
    for (Ptr<SceneLink> link = node->links[SceneLink::to_neighbour]; link; link = link->next) {
        const bool is_open = !(link->flags & SceneLink::hidden) && !link->frame->is(SceneFrame::hidden);
        if (is_open && link->frame->type == *portal_node_type && portal_count < portal_limit) {
            portals[portal_count++] = link->frame;
        }
    }
    for (Ptr<SceneLink> link = node->links[SceneLink::to_child]; link; link = link->next) {
        if (!(link->flags & SceneLink::hidden)) {
            portal_count = scene_traversal_walk_node(link->frame, portals, portal_count, group_count, plane_counts,
                                                     planes, link->flags & SceneLink::is_identity ? &world : nullptr);
        }
    }
    light_node_pop(light_count);
    if (const auto draw_end = type.draw_end.as<void(Ptr<SceneFrame>)>()) {
        draw_end(node);
    }
    return portal_count;
}

}  // namespace title
