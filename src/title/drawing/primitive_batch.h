// Collects the vertices of lines, triangles and screen shapes that title code draws one by one and sends them in few
// draw calls.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

namespace PrimitiveKinds {
/// What the vertices of a batch form; the second half lies on the screen.
enum PrimitiveKind : s32 {
    points = 0,
    lines = 1,
    line_strip = 2,
    triangles = 3,
    triangle_strip = 4,
    screen_points = 5,
    screen_lines = 6,
    screen_line_strip = 7,
    screen_triangles = 8,
    screen_triangle_strip = 9,
};
}  // namespace PrimitiveKinds
using PrimitiveKinds::PrimitiveKind;

/// Vertex of the primitive batch.
struct BatchVertex {
    Vec3 position;        // in the world, or on the 640 x 480 screen
    u32 colour;           // A8R8G8B8
    Vec2 texture;         // coordinates
    Vec2 second_texture;  // coordinates
};
static_assert(sizeof(BatchVertex) == 32);

/// Last given to the graphics library; a vertex shader has a handle here.
inline constexpr Ptr<u32> bound_vertex_format{0x21C638};

/// Last given to the graphics library, bytes.
inline constexpr Ptr<u32> bound_vertex_stride{0x35A470};

inline constexpr Ptr<Ptr<hle::GraphicsResource>> bound_vertex_buffer{0x35A4B8};  // last given to the graphics library

/// The vertex reserved last, which the caller fills.
inline constexpr Ptr<Ptr<BatchVertex>> batch_vertex{0x35CDD0};

inline constexpr Ptr<Ptr<hle::GraphicsResource>> batch_buffer{0x35CDD4};  // of batch_buffers, the one in use
inline constexpr Ptr<u32> batch_capacity{0x35CDD8};                       // vertices in each buffer

/// Not locked since the change of buffers.
inline constexpr Ptr<bool> batch_buffer_is_new{0x35CDDC};

inline constexpr Ptr<u32> batch_run_begin{0x35CDE0};                       // first vertex that is not drawn yet
inline constexpr Ptr<Ptr<hle::GraphicsResource>> batch_buffers{0x35CDE4};  // 2 entries
inline constexpr Ptr<PrimitiveKind> batch_kind{0x35CDEC};
inline constexpr Ptr<u32> batch_vertex_count{0x35CDF0};  // used in the buffer

/// 22 entries; two for each primitive type: vertices of a primitive, and how many more there are.
inline constexpr Ptr<const u32> primitive_vertex_counts{0x1FB420};

/// 10 entries; the graphics library's numbers by primitive kind.
inline constexpr Ptr<const u32> primitive_types{0x20F434};

inline constexpr Ptr<const f32> screen_y_scale{0x20F45C};  // -2 / 480
inline constexpr Ptr<const f32> screen_x_scale{0x20F460};  // 2 / 640

/// Creates the batch's two vertex buffers once.
inline constexpr Original<void()> primitive_batch_create{0x00165300};

/// Changes to the other vertex buffer at the end of a frame.
inline constexpr Original<void()> primitive_batch_swap{0x00165340};

/// Makes room for the open run, locks the vertex buffer and returns the index of the next free vertex.
inline constexpr Original<u32()> primitive_batch_reserve{0x00165380};

/// Opens a run of one primitive kind; kinds 5 to 9 are drawn in screen coordinates and the hint is not read.
inline constexpr Original<void(PrimitiveKind kind, u32 hint)> primitive_batch_begin{0x001654D0};

/// Draws the pending vertices of the run.
inline constexpr Original<void()> primitive_batch_flush{0x001655E0};

/// Draws the run and restores the 3-D transforms.
inline constexpr Original<void()> primitive_batch_end{0x001656F0};

/// Reserves the next 32-byte vertex; the caller writes it at the address in guest word 0x35CDD0.
inline constexpr Original<void()> primitive_batch_next_vertex{0x00165740};

/// Packs four colour channels of 0 to 1 into an A8R8G8B8 word.
inline constexpr Original<u32(f32 red, f32 green, f32 blue, f32 alpha)> primitive_batch_pack_colour{0x001658C0};

/// Vertices that are drawn together: opens a run of one kind for the length of a scope, and draws it at its end.
class PrimitiveRun {
  public:
    explicit PrimitiveRun(PrimitiveKind kind) { primitive_batch_begin(kind, 7); }
    ~PrimitiveRun() { primitive_batch_end(); }
    PrimitiveRun(const PrimitiveRun&) = delete;
    PrimitiveRun& operator=(const PrimitiveRun&) = delete;

    void add(const BatchVertex& vertex) const {
        primitive_batch_next_vertex();
        **batch_vertex = vertex;
    }

    /// Adds the two triangles of a quad, whose corners are given in turn.
    void add_quad(const BatchVertex& a, const BatchVertex& b, const BatchVertex& c, const BatchVertex& d) const {
        for (const BatchVertex* corner : {&a, &b, &c, &a, &c, &d}) {
            add(*corner);
        }
    }
};

}  // namespace title
