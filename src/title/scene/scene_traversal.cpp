// A sector is drawn as far as the openings between it and the camera show it. Of each opening, the rectangle around it
// on the picture counts.
#include "title/scene/scene_traversal.h"

#include <algorithm>
#include <array>
#include <optional>
#include <utility>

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

/// A rectangle of the camera's picture, by the places that it shows at a distance of 1.
struct ViewWindow {
    // Low holds the smaller x and y. In a parallel view nothing is divided by the distance, so
    // these are plain places in the camera's space.
    Vec2 low, high;
};

using ViewPlanes = std::array<Vec4, 6>;

bool is_parallel(const CameraNode& camera) {
    return camera.view_flags & CameraLens::is_parallel;
}

// With an x_scale of 2 the picture reaches from -0.5 to 0.5 at distance 1; in a parallel view with
// a parallel_distance of 10, from -5 to 5.
ViewWindow whole_picture(const CameraNode& camera) {
    const f32 distance = is_parallel(camera) ? camera.parallel_distance : 1;
    const Vec2 high{distance / camera.x_scale, distance / camera.y_scale};
    return {{-high.x, -high.y}, high};
}

// A point lies inside where normal times point plus w is not above 0. For a right edge of 0.5 the
// plane is x - 0.5 z before normalising: the point (0.4, 0, 1) gives -0.1 and is inside, (0.6, 0,
// 1) gives 0.1 and is outside. Perspective sides pass through the camera and so have a w of 0;
// parallel ones keep their distance in w.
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

bool is_open(const SceneLink& link) {
    // Either the link or the portal itself can be hidden. The type is checked because
    // find_openings casts the frame to a portal.
    return !(link.flags & SceneLink::hidden) && !link.frame->is(SceneFrame::hidden) &&
           link.frame->type == *portal_node_type;
}

/// What lies in a window, as a group of planes for routines that the title's own code calls too.
struct WindowPlanes {
    GuestLocal<ViewPlanes> planes;
    GuestLocal<u32> count;

    // The planes are made for the current *scene_camera, which therefore must be set before.
    explicit WindowPlanes(const ViewWindow& window)
        : planes(planes_around(window, **scene_camera)), count(static_cast<u32>(planes->size())) {}

    Ptr<Vec4> first() const { return planes.ptr().as<Vec4>(); }
};

/// The part of the picture that an opening takes, as far as it lies in the planes.
std::optional<ViewWindow> window_of(const PortalOutline& outline, const Mat4& to_camera, const WindowPlanes& planes) {
    // Too many points for the buffer below: the whole picture shows too much rather than too
    // little.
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
    const ViewWindow whole = whole_picture(**scene_camera);
    const f32 near_plane = (*scene_camera)->near_plane;
    // At the near plane a perspective picture is near_plane times as wide as at distance 1.
    const Vec2 near_size = is_parallel(**scene_camera) ? whole.high : whole.high * near_plane;
    const auto is_within = [](f32 low, f32 high, f32 reach) { return low < reach && high > -reach; };
    // The box around the opening has to overlap a small box around the camera on all three axes.
    // This is coarse, but a false hit just makes the window larger.
    if (is_within(box.low.x, box.high.x, near_size.x) && is_within(box.low.y, box.high.y, near_size.y) &&
        is_within(box.low.z, box.high.z, near_plane)) {
        return whole;
    }
    const GuestLocal<PortalOutline> seen({.point_count = outline.point_count, .points = points.ptr().as<Vec4>()});
    const u32 count = portal_clip_outline(seen, 1, planes.count, planes.first());
    // Fewer than three points enclose no area, so nothing is seen through the opening.
    if (count <= 2) {
        return std::nullopt;
    }
    BoundingBox flat;
    for (const Vec4& point : items(clip_points, count)) {
        // The near plane has cut off what lies closer, so with a positive near_plane z is not 0
        // here. The point (2, 1, 4) lands at (0.5, 0.25).
        const f32 distance = is_parallel(**scene_camera) ? 1 : point.z;
        flat.add(Vec3{point.x / distance, point.y / distance, 0});
    }
    return ViewWindow{{flat.low.x, flat.low.y}, {flat.high.x, flat.high.y}};
}

/// The sectors that the camera sees, each with one window around all openings that lead there: several ways into a
/// sector, and ways that lead back, only make its window larger.
class SeenSectors {
  public:
    struct Sector {
        Ptr<SceneFrame> root;
        ViewWindow window;
        // A run of entries in openings_, collected once when the sector is added.
        u32 first_opening, opening_count;
        bool has_grown;  // since its openings were looked through
    };

    explicit SeenSectors(Ptr<SceneFrame> first) {
        ++*search_count;
        add(first, whole_picture(**scene_camera));
        // Goes on until no window grows or round_limit is reached. If room A opens to B and B back
        // to A, round 0 looks through A, adds B and looks through B too; the way back lies within
        // A's whole picture, so round 1 finds nothing to do and is the last.
        for (u32 round = 0, looked = 1; looked && round < round_limit; ++round) {
            looked = 0;
            for (u32 i = 0; i < count_; ++i) {  // more may come
                // Cleared before the look, which can enlarge this very sector again.
                if (std::exchange(sectors_[i].has_grown, false)) {
                    look_through(sectors_[i]);
                    ++looked;
                }
            }
        }
    }

    std::span<const Sector> all() const { return {sectors_.data(), count_}; }

  private:
    static constexpr u32 round_limit = 32;

    void look_through(const Sector& sector) {
        // Made once from the window as it is now; if it grows during the loop, the next round
        // looks again.
        const WindowPlanes planes(sector.window);
        for (u32 i = 0; i < sector.opening_count; ++i) {
            const Ptr<PortalNode> opening = openings_[sector.first_opening + i];
            const Ptr<SceneFrame> behind = portal_node_get_attached(opening);
            Mat4 world;
            scene_frame_interpolated_matrix(opening, world);
            for (const PortalOutline& outline : items(opening->outlines, behind ? opening->outline_count : 0)) {
                if (const auto window = window_of(outline, world * rigid_inverse(*scene_camera_world), planes)) {
                    add(behind, *window);
                }
            }
        }
    }

    void add(Ptr<SceneFrame> root, const ViewWindow& window) {
        const auto end = sectors_.begin() + count_;
        if (const auto known = std::ranges::find(sectors_.begin(), end, root, &Sector::root); known != end) {
            // The old flag is kept, as an earlier growth may not have been looked through yet.
            known->has_grown |= enlarge(known->window, window);
        } else if (count_ < sectors_.size()) {
            // Filled in before find_openings raises opening_count_, so that first_opening is the
            // old value. Sectors that find the array full are left out.
            sectors_[count_] = {root, window, opening_count_, 0, true};
            find_openings(root);
            sectors_[count_].opening_count = opening_count_ - sectors_[count_].first_opening;
            ++count_;
        }
    }

    /// Whether that shows noticeably more. What differs by rounding alone would go round in a ring of rooms for ever.
    static bool enlarge(ViewWindow& window, const ViewWindow& other) {
        constexpr f32 noticeable = 1e-4f;
        const bool grows = other.low.x < window.low.x - noticeable || other.low.y < window.low.y - noticeable ||
                           other.high.x > window.high.x + noticeable || other.high.y > window.high.y + noticeable;
        // The window takes in small growth too, it just does not count: an edge of 0.5 moved to
        // 0.50005 is stored, but returns false.
        window.low = {std::min(window.low.x, other.low.x), std::min(window.low.y, other.low.y)};
        window.high = {std::max(window.high.x, other.high.x), std::max(window.high.y, other.high.y)};
        return grows;
    }

    void find_openings(Ptr<SceneFrame> node) {
        // Marks and tests in one step. A node that two sectors lead to gives its openings to the
        // one added first.
        if (std::exchange(node->visit_mark, *search_count) == *search_count) {
            return;
        }
        for (Ptr<SceneLink> link = node->links[SceneLink::to_neighbour]; link; link = link->next) {
            if (is_open(*link) && opening_count_ < openings_.size()) {
                openings_[opening_count_++] = link->frame.as<PortalNode>();
            }
        }
        scene_frame_for_each_child(node, SceneLink::hidden, [&](Ptr<SceneFrame> child) { find_openings(child); });
    }

    std::array<Sector, 128> sectors_;
    std::array<Ptr<PortalNode>, 1024> openings_;
    u32 count_ = 0, opening_count_ = 0;
};

bool is_in_view(Ptr<SceneFrame> node, const Mat4& world, u32 group_count, Ptr<u32> plane_counts, Ptr<Vec4> planes) {
    if (*scene_is_mirrored) {
        return true;
    }
    // The sphere test goes before the box test; a node with neither flag is drawn without a test.
    if (node->is(SceneFrame::culled_by_sphere)) {
        return model_renderer_is_visible(node.as<ModelInstance>(), world, group_count, plane_counts.get(),
                                         planes.get());
    }
    return !node->is(SceneFrame::culled_by_box) ||
           draw_list_box_visible(node, world, group_count, plane_counts, planes);
}

void draw_sector(Ptr<SceneFrame> sector, const ViewWindow& window) {
    light_node_clear_active();
    // The walk below starts at the sector and would miss lights that are linked to frames above
    // it.
    for (Ptr<ParentLink> link = sector->parent_link(); link; link = link->frame->parent_link()) {
        light_node_push_linked(link->frame);
    }
    const WindowPlanes planes(window);
    const GuestLocal<Ptr<SceneFrame>[portal_limit]> openings;  // known already
    scene_traversal_walk_node(sector, openings.ptr().as<Ptr<SceneFrame>>(), 0, 1, planes.count, planes.first(),
                              nullptr);
}

}  // namespace

GUEST_FUNCTION(sub_001787F0, scene_traversal_draw);
void scene_traversal_draw(Ptr<CameraNode> camera) {
    scene_traversal_set_up(camera);
    draw_list_flush();
}

GUEST_FUNCTION(sub_001783B0, scene_traversal_set_up);
void scene_traversal_set_up(Ptr<CameraNode> camera) {
    *scene_camera = camera;
    scene_frame_invalidate_hooked();
    const u32 was_mirrored = std::exchange(*scene_is_mirrored, 0);  // the camera stays where it is
    scene_frame_interpolated_matrix(camera, *scene_camera_world);
    *scene_is_mirrored = was_mirrored;
    render_set_view(camera, *scene_camera_world);
    render_use_whole_viewport();
    const SeenSectors seen(scene_frame_sector(camera));
    // SeenSectors has marked nodes with the old number, and the walk would skip them. The sectors
    // share the new one, so a node that hangs in two of them is drawn once, with the window of the
    // first.
    ++*search_count;
    for (const SeenSectors::Sector& sector : seen.all()) {
        draw_sector(sector.root, sector.window);
    }
    ++*search_count;
    render_use_whole_viewport();
}

constexpr Ptr<u32> hidden_node_count{0x36EAB0};  // in this frame
constexpr Ptr<u32> drawn_node_count{0x36EAA8};   // frames that were not hidden, in this frame

GUEST_FUNCTION(sub_00177E50, scene_traversal_walk_node);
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
    // The lights of a node stay for its children; the count is kept to pop just as many
    // afterwards.
    const u32 light_count = light_node_push_linked(node);
    // Just the node itself is left out: its children are still walked, as are those of a culled
    // one.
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
        if (is_open(*link) && portal_count < portal_limit) {
            portals[portal_count++] = link->frame;
        }
    }
    for (Ptr<SceneLink> link = node->links[SceneLink::to_child]; link; link = link->next) {
        if (!(link->flags & SceneLink::hidden)) {
            // Behind an identity link the child has its parent's world matrix, so that is passed
            // on instead of being worked out.
            portal_count = scene_traversal_walk_node(link->frame, portals, portal_count, group_count, plane_counts,
                                                     planes, link->flags & SceneLink::is_identity ? &world : nullptr);
        }
    }
    light_node_pop(light_count);
    // Runs after the children, for hidden and culled nodes too.
    if (const auto draw_end = type.draw_end.as<void(Ptr<SceneFrame>)>()) {
        draw_end(node);
    }
    return portal_count;
}

}  // namespace title
