// Models: starts the title's engine, opens the disc's archive and puts a boat with its lantern into a small scene.
#include "models.h"

#include "checks.h"
#include "figures.h"

const Model* boat_model;

static void start_engine(void);
static SceneFrame* create_frame(const char* name);
static void put(SceneFrame* frame, SceneFrame* parent, f32 x, f32 y, f32 z);
static void print_place(SceneFrame* frame, const char* name);

void check_models(void) {
    start_engine();
    CHECK(archive_list_mount("data\\sample.arc", "") != 0);

    // The boat is in the archive as a compiled file, and once more as a text definition.
    ModelInstance* boat = model_instance_create("boat", "models\\boat.mdl", LOAD_NOW);
    ModelInstance* draft = model_instance_create("draft", "drafts\\boat.mdl", LOAD_ON_THREAD);
    const Model* model = boat_model = resource_fetch(boat->file, 1);
    const Model* same_model = resource_fetch(draft->file, 1);
    CHECK(model && model->part_count == 2 && model->collision);
    CHECK(same_model && same_model->part_count == 2 && same_model->collision);
    scene_frame_destroy(&draft->frame);

    SceneFrame* harbour = create_frame("harbour");
    SceneFrame* lantern = create_frame("lantern");
    put(harbour, 0, 100, 0, 50);
    put(&boat->frame, harbour, 8, 0, 0);
    put(lantern, &boat->frame, 0, 5, 0);
    print_place(harbour, "The harbour");
    print_place(&boat->frame, "The boat");
    print_place(lantern, "Its lantern");
    put(&boat->frame, 0, -20, 0, 30);
    print_place(lantern, "After the voyage, the lantern");

    Mat4 world;
    scene_frame_copy_world_matrix(scene_frame_find(harbour, "Lantern", 0), &world);
    CHECK(world.rows[3][0] == 80 && world.rows[3][1] == 5 && world.rows[3][2] == 80);
    figures_create();
}

static void start_engine(void) {
    static const EngineConfig config = {.heap_size = 16 << 20, .heap_descriptors = 1000, .heap_alignment = 16};
    main_thread_record_register();
    heap_system_init(&config);
    RtlInitializeCriticalSection(&render_lock);
    node_type_start_module();
    model_system_start(0);
}

static SceneFrame* create_frame(const char* name) {
    return scene_frame_create(name, plain_node_type, sizeof(SceneFrame));
}

// Puts a frame under another one, or leaves it where it hangs, at a place in the parent's space.
static void put(SceneFrame* frame, SceneFrame* parent, f32 x, f32 y, f32 z) {
    const Mat4 place = {{{1, 0, 0, 0}, {0, 1, 0, 0}, {0, 0, 1, 0}, {x, y, z, 1}}};
    if (parent) {
        scene_frame_attach(parent, frame, 0);
    }
    scene_frame_set_local_matrix(frame, &place);
}

static void print_place(SceneFrame* frame, const char* name) {
    Mat4 world;
    scene_frame_copy_world_matrix(frame, &world);
    DbgPrint("%s is at %g, %g, %g\n", name, world.rows[3][0], world.rows[3][1], world.rows[3][2]);
}
