// Each part of the scene shows another side of Direct3D: lights, texture stages, fog, blending, drawing into textures,
// pixel shaders, and flat pictures on top.
#include "scene.h"
#include "shadow.h"

#include "checks.h"
#include "display.h"
#include "figures.h"
#include "graphics.h"
#include "models.h"
#include "pause.h"
#include "sparks.h"
#include "texts.h"
#include "textures.h"

// Builds the scene's resources once and draws each frame from them in a fixed order. The shadow
// picture and the ring's texture come first, as they need other targets or cameras; then the back
// buffer gets the reflection, the floor over it, the solid things, the glass, and last what the
// title draws itself. The drawing functions share Direct3D's states, so each puts back what the
// next ones rely on: no blending, a single texture stage, the identity as world matrix.
enum { SKY = 0xFF6080A0, RING = 48, TUBE = 24, SCREEN_SIDE = 256 };
static const f32 degree = 0.01745329f;  // in radians
static const f32 floor_height = -1.5f, camera_distance = 7, camera_tilt = 0.35f;
static const f32 boat_way = 2.4f;  // from the middle

// The order of the fields must match PLACE, NORMAL and ONE_TEXTURE in draw_ring, and the size is
// the stride there.
typedef struct {
    Vec3 place, normal;
    f32 u, v;
} RingVertex;

static struct {
    VertexBuffer* ring;
    // 48 x 24 x 6 = 6912 indices. The highest is 49 x 25 - 1 = 1224, so 16 bits are enough.
    u16 indices[RING * TUBE * 6];
    Texture *tiles, *spot, *screen, *stripes;
    // Owns the texture in `stripes`, which is therefore not released by itself: scene_destroy
    // gives back this record instead.
    ResourceRecord* stripes_file;
    u32 negative;  // a pixel shader
} scene;

static void create_ring(void);
static u32 create_negative(void);
static void set_states(void);
static void use_vertex_colours(int on);

static void set_camera(f32 aspect, f32 distance, f32 tilt, int is_mirrored);
static void draw_screen_picture(f32 turn);
static void draw_reflection(f32 turn);
static void draw_ring(f32 turn);
static Mat4 place_on_way(f32 turn, f32 size);
static void draw_model(const Model* model, const Mat4* place);
static void draw_boat(f32 turn);
static void draw_floor(void);
static void draw_screen(int is_negative);
static void draw_glass(void);
static void draw_shadow_picture(void);
static void draw_by_title(void);

void scene_create(void) {
    viewport_height_scale = 1;  // televisions hide the last rows, which the game leaves empty
    create_ring();
    scene.tiles = create_tiles();
    scene.spot = create_spot();
    scene.screen = d3d_texture_create(SCREEN_SIDE, SCREEN_SIDE, 1, 1, 0, FORMAT_A8R8G8B8, FLAT_TEXTURE);
    scene.negative = create_negative();
    CHECK(scene.screen && scene.negative);

    texts_create();
    sparks_create(figures_lantern());
    shadow_create(figures_walker());
    scene.stripes_file = resource_acquire("pictures\\stripes.bmp", 0);
    TextureRecord* const stripes = resource_fetch(scene.stripes_file, 0);
    CHECK(stripes != 0);
    scene.stripes = (Texture*)stripes->texture;
}

void scene_destroy(void) {
    void* const resources[] = {scene.ring, scene.tiles, scene.spot, scene.screen};
    // A resource that is still bound can keep a reference, so the stream and both stages let go
    // before the loop checks that no reference is left.
    d3d_set_stream_source(0, 0, 0);
    d3d_set_texture(0, 0);
    d3d_set_texture(1, 0);
    for (u32 i = 0; i < sizeof(resources) / sizeof(*resources); ++i) {
        CHECK(d3d_resource_release(resources[i]) == 0);
    }
    resource_release(scene.stripes_file);
    texts_destroy();
    sparks_destroy();
    shadow_destroy();
}

void scene_draw(f32 turn, int is_negative) {
    // Runs again at the end of draw_shadow_picture. Only that second call reads the lantern's
    // place after figures_move.
    set_states();
    // The figure goes the same way as the boat, 65 degrees ahead: with the boat at 150 it is at
    // 215.
    const f32 lead_of_figure = 65;
    const Mat4 figure_place = place_on_way(turn + lead_of_figure, 0.55f);
    if (!pause_is_open()) {
        figures_move(&figure_place);
    }
    draw_shadow_picture();
    draw_screen_picture(turn);

    // The bytes of SKY divided by 255, such as 0x60 = 96, which gives 0.376. The floor's fog uses
    // SKY, so both must change together, or the far edge of the floor shows against the
    // background.
    const Vec4 sky = {0.376f, 0.502f, 0.627f, 0};
    render_frame_begin(&sky, 0);
    render_set_viewport(-1, 1, -1, 1);
    d3d_set_scissors(0, 0, 0);
    // The mirrored ring and boat must be there before the floor, which is blended over them and
    // lets them shine through.
    draw_reflection(turn);
    // draw_reflection has left the mirrored view behind.
    set_camera(4.0f / 3, camera_distance, camera_tilt, 0);
    draw_floor();
    draw_screen(is_negative);
    draw_ring(turn);
    draw_boat(turn);
    figures_draw(draw_model);
    // Blending mixes with what is already in the back buffer, so the glass follows the solid
    // things behind it.
    draw_glass();
    draw_by_title();
}

// ---- The ring ----

static void create_ring(void) {
    const f32 whole_turn = 6.2831853f, thickness = 0.45f;
    scene.ring = d3d_vertex_buffer_create((RING + 1) * (TUBE + 1) * sizeof(RingVertex));
    CHECK(scene.ring != 0);
    RingVertex* vertex = d3d_vertex_buffer_lock(scene.ring, 0);
    // Both loops run one step past the last part. The seam has two vertices at the same place with
    // different texture coordinates, such as 0 and 8 along the ring; sharing one would squeeze the
    // whole texture backwards into the last part.
    for (u32 i = 0; i <= RING; ++i) {
        Mat4 around;
        mat4_set_identity(&around);
        mat4_rotate_y(&around, whole_turn * i / RING);
        for (u32 k = 0; k <= TUBE; ++k, ++vertex) {
            Mat4 across = around;
            mat4_rotate_z(&across, whole_turn * k / TUBE);
            // `out` leads from the middle to the centre of the tube, at distance 1, and `normal`
            // from there to the surface. At k = 0 both are the same, so the vertex is 1 + 0.45 =
            // 1.45 from the middle.
            const f32 *const out = around.rows[0], *const normal = across.rows[0];
            *vertex = (RingVertex){
                {out[0] + thickness * normal[0], out[1] + thickness * normal[1], out[2] + thickness * normal[2]},
                {normal[0], normal[1], normal[2]},
                8.0f * i / RING,
                2.0f * k / TUBE,
            };
        }
    }

    u16* index = scene.indices;
    for (u32 i = 0; i < RING; ++i) {
        for (u32 k = 0; k < TUBE; ++k) {
            // `next` is the same corner one row further, 25 vertices on. The first square has the
            // corners 0, 25, 1 and 26 and becomes the triangles 0, 25, 1 and 1, 25, 26, which run
            // round the same way, as culling needs.
            const u16 here = (u16)(i * (TUBE + 1) + k), next = (u16)(here + TUBE + 1);
            const u16 corners[6] = {here, next, (u16)(here + 1), (u16)(here + 1), next, (u16)(next + 1)};
            for (u32 corner = 0; corner < 6; ++corner) {
                *index++ = corners[corner];
            }
        }
    }
}

static void draw_ring(f32 turn) {
    Mat4 world;
    mat4_set_identity(&world);
    mat4_rotate_y(&world, turn * degree);
    mat4_rotate_x(&world, 1);
    d3d_set_transform(WORLD, &world);
    d3d_set_texture(0, scene.stripes);
    d3d_render_states[LIGHTING] = 1;
    d3d_set_stream_source(0, scene.ring, sizeof(RingVertex));
    d3d_set_vertex_shader(PLACE | NORMAL | ONE_TEXTURE);
    d3d_draw_indexed_vertices(TRIANGLES, RING * TUBE * 6, scene.indices);
    d3d_render_states[LIGHTING] = 0;

    // The floor, the screen and the glass give their corners in world coordinates and set no world
    // matrix, so the ring's must not stay.
    mat4_set_identity(&world);
    d3d_set_transform(WORLD, &world);
}

// What the title's texts leave as Direct3D begins with it.
static void set_states(void) {
    const Light sun = {
        .type = SUNLIGHT, .diffuse = {1, 0.9f, 0.7f, 1}, .specular = {1, 1, 1, 1}, .direction = {1, -2, 2}};
    Mat4 lantern;
    // The lamp hangs at the lantern: the last row of its world matrix is its place.
    scene_frame_copy_world_matrix(figures_lantern(), &lantern);
    const f32* const place = lantern.rows[3];
    // The strength is 1 / (0.3 + 0.1 x distance): 1 at distance 7, about 0.43 at 20, where the
    // range ends.
    const Light lamp = {.type = POINT_LIGHT,
                        .diffuse = {1, 0.8f, 0.3f, 1},
                        .position = {place[0], place[1], place[2]},
                        .range = 20,
                        .attenuation = {0.3f, 0.1f, 0}};
    const Material shiny = {{1, 1, 1, 1}, {1, 1, 1, 1}, {0.8f, 0.8f, 0.8f, 1}, {0, 0, 0, 0}, 30};
    d3d_set_light(0, &sun);
    d3d_set_light(1, &lamp);
    d3d_enable_light(0, 1);
    d3d_enable_light(1, 1);
    d3d_set_material(&shiny);
    d3d_render_states[AMBIENT] = 0xFF303040;
    d3d_render_states[SPECULAR] = 1;
    use_vertex_colours(0);
    d3d_set_scissors(0, 0, 0);
}

// ---- Around it ----

// Looks at the middle of the ring from a bit above, or from the same place below the floor, for a picture that is so
// much wider than high.
static void set_camera(f32 aspect, f32 distance, f32 tilt, int is_mirrored) {
    static CameraNode camera;
    // These may become others, for wide screens and the player's field of view.
    camera_node_set_scale(&camera, 2 / aspect, 2);
    // Maps the distances 1 to 50 to depths 0 to 1. At 50 the depth is (50 - 1) x 50 / 49 / 50 = 1.
    const f32 near = 1, far = 50, depth = far / (far - near);
    const Mat4 projection = {{{camera.x_scale}, {0, camera.y_scale}, {0, 0, depth, 1}, {0, 0, -near * depth}}};
    Mat4 view;
    mat4_set_identity(&view);
    mat4_rotate_x(&view, -tilt);
    view.rows[3][2] = distance;
    // Puts a reflection in the floor before the view, which takes a height y to 2 x floor_height -
    // y: 1 becomes -4. The last row needs the second one as it was, so it is changed before the
    // sign is.
    if (is_mirrored) {
        for (u32 i = 0; i < 3; ++i) {
            view.rows[3][i] += 2 * floor_height * view.rows[1][i];
            view.rows[1][i] = -view.rows[1][i];
        }
    }
    d3d_set_transform(VIEW, &view);
    d3d_set_transform(PROJECTION, &projection);
    view_transform = view;
    // A rotation is undone by its transpose, and the eye lies `distance` back along the line of
    // sight: for 7 and a tilt of 0.35 its z is -7 x 0.94 = -6.6. The title's shadow is drawn after
    // scene_draw has set the plain camera, so it finds the values of that call.
    for (u32 i = 0; i < 3; ++i) {  // the camera's place in the world, for shadows
        for (u32 axis = 0; axis < 3; ++axis) {
            camera_matrix.rows[i][axis] = view.rows[axis][i];
        }
        camera_matrix.rows[3][i] = -distance * view.rows[i][2];
    }
}

// The ring alone, drawn into a texture.
static void draw_screen_picture(f32 turn) {
    // The texture borrows the depth surface of the present target. That does no harm to the frame
    // because this runs before render_frame_begin.
    Surface *const colour = d3d_get_render_target(), *const depth = d3d_get_depth_surface();
    Surface* const screen = d3d_texture_get_surface(scene.screen, 0);
    d3d_set_render_target(screen, depth);
    d3d_clear(0, 0, CLEAR_COLOUR | CLEAR_DEPTH, 0xFF205030, 1, 0);
    set_camera(1, 4, 0.5f, 0);
    // Turns against the real ring, so the two are easy to tell apart.
    draw_ring(-turn);
    d3d_set_render_target(colour, depth);
    // Each of the three calls that fetched a surface also added a reference, and without these
    // releases every frame would leave some behind.
    d3d_resource_release(screen);
    d3d_resource_release(colour);
    d3d_resource_release(depth);
}

// A mirror turns all triangles round.
static void draw_reflection(f32 turn) {
    set_camera(4.0f / 3, camera_distance, camera_tilt, 1);
    d3d_set_render_state_147(CULL_CLOCKWISE);
    draw_ring(turn);
    d3d_set_render_state_147(CULL_COUNTER_CLOCKWISE);
    // Needs no swapped culling, as draw_model culls nothing, but it ends with counter-clockwise
    // culling and so may only follow the ring.
    draw_boat(turn);
}

// The result is colour x alpha + what is there x (1 - alpha). An alpha of 0x40 covers about a
// quarter.
static void begin_blending(void) {
    d3d_set_simple_render_state(CHIP_BLEND, 1);
    d3d_set_simple_render_state(CHIP_BLEND_SOURCE, BLEND_ALPHA);
    d3d_set_simple_render_state(CHIP_BLEND_TARGET, BLEND_REST_OF_ALPHA);
}

static void end_blending(void) {
    d3d_set_simple_render_state(CHIP_BLEND, 0);
}

// Two textures, multiplied, that fade into the sky.
static void draw_floor(void) {
    typedef struct {
        f32 x, y, z, u, v, spot_u, spot_v;
    } Vertex;
    // The tiles repeat every two units. The spot's u runs from -2 to 3 over 40 units, so the part
    // from 0 to 1, the picture itself, lies between x = -4 and 4.
    const Vertex corners[] = {
        {-20, floor_height, 34, 0, 20, -2, -4},
        {20, floor_height, 34, 20, 20, 3, -4},
        {20, floor_height, -6, 20, 0, 3, 1.5f},
        {-20, floor_height, -6, 0, 0, -2, 1.5f},
    };
    begin_blending();
    // The states are stored as whole words, and the fog's start and end must hold the bits of a
    // float. Hence the casts below: a plain assignment would store the integer 6.
    d3d_render_states[FOG] = 1;
    d3d_render_states[FOG_MODE] = 3;
    *(f32*)&d3d_render_states[FOG_START] = 6;
    *(f32*)&d3d_render_states[FOG_END] = 25;
    d3d_set_render_state_138(SKY);
    d3d_set_texture(0, scene.tiles);
    d3d_set_texture(1, scene.spot);
    d3d_stage_states[1][COLOUR_OPERATION] = MODULATE;
    // Beyond its one picture the spot goes on with the texels of its edge. Without this it would
    // repeat all over the floor.
    d3d_stage_states[1][ADDRESS_U] = d3d_stage_states[1][ADDRESS_V] = CLAMP;
    d3d_set_vertex_shader(PLACE | TWO_TEXTURES);
    d3d_draw_vertices_from_memory(QUADS, 4, corners, sizeof(*corners));
    // The ring and the models set up only the first stage, so the spot would otherwise show on
    // them too.
    d3d_stage_states[1][COLOUR_OPERATION] = DISABLE;
    d3d_render_states[FOG] = 0;
    end_blending();
}

// The picture of the ring, with a light on it.
static void draw_screen(int is_negative) {
    typedef struct {
        f32 x, y, z, u, v, spot_u, spot_v;
    } Vertex;
    static const Vertex corners[] = {
        {1.2f, 2.2f, 4, 0, 0, 0.1f, 0.1f},
        {4.4f, 2.2f, 2.5f, 1, 0, 0.9f, 0.1f},
        {4.4f, -1.2f, 2.5f, 1, 1, 0.9f, 0.9f},
        {1.2f, -1.2f, 4, 0, 1, 0.1f, 0.9f},
    };
    d3d_set_texture(0, scene.screen);
    d3d_set_texture(1, scene.spot);
    d3d_stage_states[1][COLOUR_OPERATION] = MODULATE;
    // A pixel shader replaces the operations of the stages, so the negative shows the picture
    // without the spot. It must be unbound afterwards, or everything drawn later would be negative
    // too.
    d3d_set_pixel_shader(is_negative ? scene.negative : 0);
    d3d_set_vertex_shader(PLACE | TWO_TEXTURES);
    d3d_draw_vertices_from_memory(QUADS, 4, corners, sizeof(*corners));
    d3d_set_pixel_shader(0);
    d3d_stage_states[1][COLOUR_OPERATION] = DISABLE;
}

// One step that computes (1 - texel) x 1, and a final one that hands it on.
static u32 create_negative(void) {
    const PixelShader shader = {
        .colour_inputs = {0x28200000},
        .colour_outputs = {0xC0},
        .alpha_inputs = {0x30200000},
        .alpha_outputs = {0xC0},
        .final_abcd = 0x000C0C00,
        .final_efg = 0x00001C00,
        .control = 1,
        .texture_modes = 1,
        .constant0_sources = ~0u,
        .constant1_sources = ~0u,
        .final_constant_sources = ~0u,
    };
    // Stays 0 if no shader is created, which scene_create checks.
    u32 handle = 0;
    d3d_create_pixel_shader(&shader, &handle);
    return handle;
}

// Lets the first texture stage take the colours of the vertices, or those of the texture again.
static void use_vertex_colours(int on) {
    d3d_stage_states[0][COLOUR_OPERATION] = d3d_stage_states[0][ALPHA_OPERATION] = on ? SELECT_1 : MODULATE;
    d3d_stage_states[0][COLOUR_1] = d3d_stage_states[0][ALPHA_1] = on ? FROM_DIFFUSE : FROM_TEXTURE;
}

// Follows place_on_way, seen from an eye at z = -camera_distance, and leaves out all heights. At 0
// degrees the boat is 2.4 + 7 = 9.4 away, at 180 degrees 4.6. It fits the picture only if
// scene_draw gets the same turn.
f32 scene_boat_distance(f32 turn) {
    Mat4 around;
    mat4_set_identity(&around);
    mat4_rotate_y(&around, turn * degree);
    const Vec3 way = {boat_way * around.rows[2][0], 0, boat_way * around.rows[2][2] + camera_distance};
    return (f32)vec3_length(&way);
}

// A place on the way round the ring, from where the way goes on along x.
static Mat4 place_on_way(f32 turn, f32 size) {
    Mat4 place;
    mat4_set_identity(&place);
    mat4_rotate_y(&place, turn * degree);
    for (u32 i = 0; i < 3; ++i) {
        // Must read the axis before the inner loop scales it. Otherwise a boat of size 0.22 would
        // sail only 0.53 from the middle instead of 2.4.
        place.rows[3][i] = boat_way * place.rows[2][i];
        for (u32 axis = 0; axis < 3; ++axis) {
            place.rows[axis][i] *= size;
        }
    }
    place.rows[3][1] = floor_height;
    return place;
}

// Its colours are those of the vertices, and it is seen from both sides.
static void draw_model(const Model* model, const Mat4* place) {
    d3d_set_transform(WORLD, place);
    d3d_set_render_state_147(CULL_NONE);
    use_vertex_colours(1);
    // The title remembers here what it bound last, but the calls above went past it. Zeros keep it
    // from taking an old format for the present one.
    bound_vertex_format = bound_vertex_stride = 0;
    for (u32 i = 0; i < model->part_count; ++i) {
        model_mesh_draw(model->parts[i].mesh, 0);
    }
    use_vertex_colours(0);
    d3d_set_render_state_147(CULL_COUNTER_CLOCKWISE);
    Mat4 world;
    mat4_set_identity(&world);
    d3d_set_transform(WORLD, &world);
}

static void draw_boat(f32 turn) {
    const Mat4 place = place_on_way(turn, 0.22f);
    draw_model(boat_model, &place);
}

static void draw_glass(void) {
    typedef struct {
        f32 x, y, z;
        u32 colour;
    } Vertex;
    // The upper byte is the alpha: 0xC0 covers three quarters at the left edge, 0x40 one quarter
    // at the right. It reaches the blending only because use_vertex_colours also switches the
    // alpha operation.
    static const Vertex corners[] = {
        {-2.6f, 1.1f, -0.5f, 0xC000C0FF},
        {-0.6f, 1.1f, -1.5f, 0x400040FF},
        {-0.6f, -1.3f, -1.5f, 0x4000FF80},
        {-2.6f, -1.3f, -0.5f, 0xC0FFFF00},
    };
    begin_blending();
    use_vertex_colours(1);
    d3d_set_vertex_shader(PLACE | DIFFUSE);
    d3d_draw_vertices_from_memory(QUADS, 4, corners, sizeof(*corners));
    use_vertex_colours(0);
    end_blending();
}

// The title takes it that nobody else tells Direct3D anything.
static void draw_shadow_picture(void) {
    render_state_initialise();
    bound_vertex_format = bound_vertex_stride = 0;
    shadow_prepare();
    render_state_initialise();
    // The title's initialisation has replaced the sample's lights and states, which the rest of
    // the frame needs.
    set_states();
}

static void draw_by_title(void) {
    render_state_initialise();
    bound_vertex_format = bound_vertex_stride = 0;

    shadow_draw();
    sparks_draw();
    // Only one of the three is on top: the menu hides the display, and the texts show only when
    // display_draw returns 0.
    if (pause_is_open()) {
        pause_draw();
    } else if (!display_draw()) {
        texts_draw();
    }
    render_state_initialise();
}

// Separate from scene_draw so that save_picture can read the back buffer in between.
void scene_show(void) {
    render_frame_end();
}
