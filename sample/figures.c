// A skeleton that plays an animation, turns its head by hand and carries a frame; and questions to a collision mesh.
#include "figures.h"

#include "checks.h"

// Builds a small scene and moves it on tick by tick. figures_create must run first: it loads the
// models, starts the walk and ties the frames together. Each figures_move then raises the clock,
// places the walker, turns its head and rolls the ball, and figures_draw hands models and world
// matrices to the caller's function. What lasts between calls is in the one static record and in
// tick.
enum { TICKS_A_SECOND = 60, POSES = 50 };
enum { PLAY_IN_A_LOOP = 2, LAST_FRAME = 0xFFFF };
static const f32 ball_radius = 0.25f;

typedef struct {
    ModelInstance* instance;
    const Model* model;
} Thing;

static struct {
    SceneFrame* place;  // that all of them are in
    Thing walker, lantern, valley, ball, quay;
    PoseObject* pose;
    s32 head;
    f32 ball_x, ball_speed, ball_turn;
} figures;
// A quarter of the head's period of 240 ticks, at which it looks straight ahead.
static u32 tick = TICKS_A_SECOND;

static Thing create(const char* name, const char* file) {
    ModelInstance* const instance = model_instance_create(name, file, LOAD_NOW);
    const Thing thing = {instance, resource_fetch(instance->file, 1)};
    CHECK(thing.model != 0);
    return thing;
}

static void turn_head(void);
static void roll_ball(void);

void figures_create(void) {
    model_system_start_posing(POSES);
    frame_clock_set_rate(TICKS_A_SECOND);
    frame_clock_set_stamp(tick);
    frame_clock_set_fraction(1);  // everything is drawn where the last tick has put it

    figures.place = scene_frame_create("harbour", plain_node_type, sizeof(SceneFrame));
    figures.walker = create("walker", "figures\\walker.mdl");
    scene_frame_attach(figures.place, &figures.walker.instance->frame, 0);
    figures.pose = pose_object_create("figures\\walker.skl", LOAD_NOW);
    PlayRecord* const walk = pose_animation_create(figures.pose, "figures\\walker.anm", LOAD_NOW);
    anim_play_record_start(walk, PLAY_IN_A_LOOP, 0, LAST_FRAME, 24, 0);
    CHECK(anim_play_record_running(walk) == PLAY_IN_A_LOOP);
    model_instance_set_pose(figures.walker.instance, figures.pose);
    figures.head = pose_object_find_node(figures.pose, "Head");
    CHECK(figures.head == 2);

    // The lantern hangs in the left hand, upright though the arm is lifted.
    const f32 lift_of_arm = 1.2f;
    Mat4 hand;
    mat4_set_identity(&hand);
    // The hook below passes on the arm's turn, and the same angle backwards takes it away again.
    mat4_rotate_z(&hand, -lift_of_arm);
    hand.rows[3][1] = 0.9f;
    hand.rows[3][2] = 0.31f;
    figures.lantern = create("hand lantern", "models\\lantern.mdl");
    scene_frame_attach(&figures.walker.instance->frame, &figures.lantern.instance->frame, 0);
    scene_frame_set_local_matrix(&figures.lantern.instance->frame, &hand);
    const s32 arm = pose_object_find_node(figures.pose, "left arm");
    scene_frame_set_hook(&figures.lantern.instance->frame, node_attachment_create(figures.pose, arm));

    // The rows are the three axes, scaled to 0.45, and then the place.
    const Mat4 valley = {{{0.45f}, {0, 0.45f}, {0, 0, 0.45f}, {2.9f, -1.5f, -0.8f, 1}}};
    figures.valley = create("valley", "models\\valley.mdl");
    figures.ball = create("ball", "models\\ball.mdl");
    scene_frame_place(&figures.valley.instance->frame, &valley, 0);
    scene_frame_attach(&figures.valley.instance->frame, &figures.ball.instance->frame, 0);
    // Measured in the valley's own space, as the ball hangs on its frame: -1.6 comes to 0.72 units
    // in the world.
    figures.ball_x = -1.6f;

    const Mat4 ground = {{{1}, {0, 1}, {0, 0, 1}, {0, -1.5f, 0, 1}}};
    figures.quay = create("quay", "models\\quay.mdl");
    scene_frame_attach(figures.place, &figures.quay.instance->frame, 0);
    scene_frame_place(&figures.quay.instance->frame, &ground, 0);
    // figures_move leaves the quay where it is, so its bounds are worked out once.
    scene_frame_update_bounds(&figures.quay.instance->frame);
}

ModelInstance* figures_walker(void) {
    return figures.walker.instance;
}

SceneFrame* figures_lantern(void) {
    return &figures.lantern.instance->frame;
}

void figures_move(const Mat4* figure_place) {
    frame_clock_set_stamp(++tick);
    // A hooked frame moves with the pose though nobody places it, so its stored matrix has to be
    // declared stale on each tick.
    scene_frame_invalidate_hooked();
    scene_frame_place(&figures.walker.instance->frame, figure_place, 0);
    turn_head();
    roll_ball();
}

// It looks to the left and to the right, every four seconds.
static void turn_head(void) {
    const s32 period = 4 * TICKS_A_SECOND, middle = period / 2;
    // Rises from -60 to 60 in the first half of the period and falls back in the second: phase 0
    // gives -60, 60 gives 0, 120 gives 60 and 180 gives 0 again.
    const s32 phase = (s32)(tick % period), swing = (phase < middle ? phase : period - phase) - middle / 2;
    Mat4 turn;
    mat4_set_identity(&turn);
    // At most one radian to either side, as 60 / 120 * 2 is 1. The cast comes first, or the whole
    // numbers would divide to 0.
    mat4_rotate_y(&turn, (f32)swing / middle * 2);
    pose_object_set_node_override(figures.pose, figures.head, &turn);
}

// The ground under the ball says how high it lies, and where it leads.
static void roll_ball(void) {
    const f32 step = 1.0f / TICKS_A_SECOND, gravity = 4;
    // A line straight down through the ball's x, from 5 to -5 in the valley's space.
    const Vec3 above = {figures.ball_x, 5, 0};
    Vec3 ground = {figures.ball_x, -5, 0}, hit, normal;
    CHECK(model_collision_query_nearest_hit(figures.valley.instance, &above, &ground, &hit, &normal, 0));

    // A normal that points down gets a negative length, which turns it round: (0.6, -0.8, 0) gives
    // across = -0.6 and up = 0.8.
    const f32 length = (f32)vec3_length(&normal) * (normal.y < 0 ? -1 : 1);
    const f32 across = normal.x / length, up = normal.y / length;
    // The pull along the slope is gravity * across, and its level part is that times up. With 0.6
    // and 0.8 this is 1.92 a second, or 0.032 a tick. The speed changes before the place, which
    // keeps the swing from growing.
    figures.ball_speed += gravity * across * up * step;
    figures.ball_x += figures.ball_speed * step;
    // Rolls without sliding: 0.25 units of way are one radian.
    figures.ball_turn -= figures.ball_speed * step / ball_radius;
    CHECK(figures.ball_x > -2 && figures.ball_x < 2);

    Mat4 place;
    mat4_set_identity(&place);
    mat4_rotate_z(&place, figures.ball_turn);
    // The centre lies one radius from the ground along the normal: 0.15 across and 0.2 up for a
    // normal of 0.6 and 0.8.
    place.rows[3][0] = hit.x + ball_radius * across;
    place.rows[3][1] = hit.y + ball_radius * up;
    scene_frame_set_local_matrix(&figures.ball.instance->frame, &place);
}

static void draw_thing(const Thing* thing, DrawModel* draw) {
    Mat4 place;
    scene_frame_copy_world_matrix(&thing->instance->frame, &place);
    draw(thing->model, &place);
}

void figures_draw(DrawModel* draw) {
    model_renderer_evaluate_pose(figures.pose, 0);
    draw_thing(&figures.walker, draw);
    // Takes the walker's pose away again, as the things below have no skeleton.
    model_renderer_evaluate_pose(0, 0);
    draw_thing(&figures.lantern, draw);
    draw_thing(&figures.valley, draw);
    draw_thing(&figures.ball, draw);
}
