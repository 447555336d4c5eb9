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

/// The vertex reserved last, which the caller fills.
inline constexpr Ptr<Ptr<BatchVertex>> batch_vertex{0x35CDD0};

/// Gives Direct3D a vertex buffer and the format of its vertices, where they differ from those that it has.
void render_bind_vertices(Ptr<hle::GraphicsResource> buffer, u32 stride, u32 format);

// A run of vertices is begun, gets them one by one and is drawn at its end: see PrimitiveRun.

/// Begins a run; the hint is not read. Screen kinds have their own transforms until the end.
void primitive_batch_begin(PrimitiveKind kind, u32 hint);

/// Reserves the next vertex, which the caller writes to **batch_vertex, and returns its address.
Ptr<BatchVertex> primitive_batch_next_vertex();
void primitive_batch_end();

/// Packs four colour channels of 0 to 1 into an A8R8G8B8 word. What is greater than 1 wraps round.
u32 primitive_batch_pack_colour(f32 red, f32 green, f32 blue, f32 alpha);

void primitive_batch_create();

/// Changes to the other vertex buffer at the end of a frame.
void primitive_batch_swap();

// Inner steps that the title's code can also reach.

/// Makes room for the run's next vertices and returns the index of the first one.
u32 primitive_batch_reserve();

/// Draws the vertices that the run has so far.
void primitive_batch_flush();
void primitive_batch_flush_unhooked();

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

/// Last given to the graphics library; a vertex shader has a handle here.
inline constexpr Ptr<u32> bound_vertex_format{0x21C638};

/// Last given to the graphics library, bytes.
inline constexpr Ptr<u32> bound_vertex_stride{0x35A470};

inline constexpr Ptr<Ptr<hle::GraphicsResource>> batch_buffer{0x35CDD4};  // of batch_buffers, the one in use
inline constexpr Ptr<u32> batch_capacity{0x35CDD8};                       // vertices in each buffer

inline constexpr Ptr<PrimitiveKind> batch_kind{0x35CDEC};
inline constexpr Ptr<u32> batch_vertex_count{0x35CDF0};  // used in the buffer
inline constexpr Ptr<u32> batch_run_begin{0x35CDE0};     // first vertex that is not drawn yet

/// In this frame, by the batch and by models.
inline constexpr Ptr<u32> drawn_triangle_count{0x36EAA0};
inline constexpr Ptr<u32> drawn_index_count{0x36EAA4};

}  // namespace title
