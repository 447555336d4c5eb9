// Functions and globals of the title that the sample uses. Their names are those of the C++ sources, which explain
// them; the linker knows their addresses. Whoever needs another one adds its declaration here.
#pragma once

#include "kernel.h"

// Three floats without a gap, 12 bytes. Structs below hold it by value, so its size decides where
// the members behind it lie.
typedef struct {
    f32 x, y, z;
} Vec3;

typedef struct {
    f32 x, y, z, w;
} Vec4;

// src/title/game, and what its states do
typedef void Function(void);

void game_main(void);  // never returns
// Function is a function type, not a pointer to one, so this line declares four functions that
// take and return nothing. Where an address is needed, the bare name gives it.
Function opening_sequence_enter, opening_sequence_exit, opening_sequence_update, opening_sequence_update_movie;
Function frontend_state_enter, frontend_state_exit, frontend_state_update;
Function credits_roll_enter, credits_roll_exit, credits_roll_update;
Function level_state_enter, level_state_exit, level_state_frame;

// What makes the objects of a level, and how they behave: called only by the game
Function level_object_create_plain, level_object_create_area, level_object_create_light, level_object_create_effect;
Function level_object_create_actor, level_object_discard, placed_effect_create, object_sound_create;
Function pickup_object_create, pickup_object_reset, pickup_object_update, emitter_object_create;
Function turning_object_create, turning_object_enter, turning_object_update, prop_object_create, prop_object_update;
Function simple_character_create_stroller, simple_character_update_stroller, simple_character_release;
Function hero_controller_create, hero_update, hero_controller_destroy;
Function patrolling_creature_create, patrolling_creature_update, character_state_end_with_walker;

// src/title/maths
f64 vec3_length(const Vec3* v);
void vec3_cross(Vec3* out, const Vec3* a, const Vec3* b);

// Because a point is a row, the shift stands in rows[3], and in a product A times B it is A that
// acts first. With rows[3] = {5, 0, 0, 1} and the rest as in the identity, the point (1, 2, 3)
// lands at (6, 2, 3).
typedef struct {
    f32 rows[4][4];  // a point is the row (x, y, z, 1) times the matrix
} Mat4;

void mat4_set_identity(Mat4* matrix);
void mat4_rotate_x(Mat4* matrix, f32 angle);
void mat4_rotate_y(Mat4* matrix, f32 angle);
void mat4_rotate_z(Mat4* matrix, f32 angle);

// src/title/system, files, scene: the engine, archives, and frames, which hold everything in the scene
typedef struct {
    // The title uses the same memory, so the layout must stay. Seven words come first, which puts
    // heap_size at byte 28 and further_members at 40; with its 17 words the struct has 108 bytes.
    // Whoever names one of the further members must shorten the array by as much.
    u32 flags, width, height, colour_depth, unknown_16, multisample_count, presentation;
    u32 heap_size, heap_descriptors, heap_alignment;
    u32 further_members[17];
} EngineConfig;

// Only the size is known here: 224 bytes. CameraNode, ModelInstance, MeshPanelNode and
// SoundEmitter begin with a SceneFrame, so the address of such a node is also that of its frame,
// and &node->frame can go to the scene_frame functions.
typedef struct {
    u8 members[224];
} SceneFrame;

extern EngineConfig engine_config;
extern u32 plain_node_type;

void frame_clock_set_rate(f32 ticks_a_second);
void frame_clock_set_stamp(u32 tick);
void frame_clock_set_fraction(f32 fraction);
void heap_system_init(const EngineConfig* config);
void* archive_list_mount(const char* file, const char* key);
void node_type_start_module(void);
SceneFrame* scene_frame_create(const char* name, u32 node_type, u32 size);
void scene_frame_destroy(SceneFrame* frame);
void scene_frame_attach(SceneFrame* parent, SceneFrame* child, u32 flags);
void scene_frame_set_local_matrix(SceneFrame* frame, const Mat4* place);
void scene_frame_copy_world_matrix(SceneFrame* frame, Mat4* out);
void scene_frame_place(SceneFrame* frame, const Mat4* world, u32 through_portals);
void scene_frame_update_bounds(SceneFrame* frame);
void scene_frame_set_hook(SceneFrame* frame, void* hook);
void scene_frame_invalidate_hooked(void);
SceneFrame* scene_frame_find(SceneFrame* root, const char* name, u32 link_mask);

// src/title/system, files: threads, the lock around drawing, and files that are loaded once for all who use them
typedef struct ResourceRecord ResourceRecord;
extern CriticalSection render_lock;

void main_thread_record_register(void);
ResourceRecord* resource_acquire(const char* name, u8 on_thread);
void resource_release(ResourceRecord* record);
void* resource_fetch(ResourceRecord* record, u8 wait);

// src/title/scene/camera_node.h
typedef struct {
    // The frame fills bytes 0 to 223, so view_flags lies at 224 and x_scale at 228. With the nine
    // words at the end a camera has 272 bytes.
    SceneFrame frame;
    u32 view_flags;
    f32 x_scale, y_scale;
    u32 further_members[9];
} CameraNode;

CameraNode* camera_node_set_scale(CameraNode* camera, f32 x_scale, f32 y_scale);
void camera_node_register_type(void);

// src/title/scene: lights, and the shadows that they make
enum { LIGHT_SUN = 1 };
typedef struct {
    // The colour lies inside the struct: it takes bytes 4 to 15, alpha follows at 16, and the
    // whole has 36 bytes. light_node_create gets it by pointer and cannot change it through that
    // pointer.
    u32 kind;
    Vec3 colour;
    f32 alpha;
    u32 fall_off;
    f32 strength, begin, end;
} LightParams;

extern ResourceRecord* shadow_picture;
extern u32 shadow_limit;

SceneFrame* light_node_create(const char* name, const LightParams* params);
void shadow_record_set_up(void);
void shadow_record_clean_up(void);
void shadow_record_set_colour(f32 red, f32 green, f32 blue);
void shadow_caster_mark(SceneFrame* caster, u8 on);
// texture_size has only 16 bits: a constant or variable above 65535 is cut on the way in, so 65536
// arrives as 0.
void* shadow_params_set(SceneFrame* caster, f32 near_distance, f32 far_distance, u16 texture_size);
void shadow_pass_request(SceneFrame* light, SceneFrame* caster);
void shadow_pass_render_chosen(void);
void shadow_pass_draw(void);

// src/title/models/model_loader.h, src/title/models
typedef struct {
    // The two counts share the first word, so vertices lies at byte 4. A number in the name of an
    // unknown member is its byte offset: unknown_8 begins at 8, its seven words end at 35, and
    // stages follows at 36. The indices pointer is the last word, at 120.
    u16 vertex_count, index_count;
    struct VertexBuffer* vertices;
    u32 unknown_8[7];
    struct StageList* stages;
    u32 vertex_format, vertex_size;
    u32 further_members[18];
    const u16* indices;
} ModelMesh;

typedef struct {
    // Eleven words put the mesh pointer at byte 44, and a part has 48 bytes. That is the step from
    // parts[0] to parts[1] in Model, so the array must keep its length even if some of its words
    // get names.
    u32 further_members[11];
    const ModelMesh* mesh;
} ModelPart;

typedef struct {
    // The offsets can be checked by unknown_28: flags takes 4 bytes, the two counts 4, the two
    // pointers 8 and the centre 12, which makes 28. The radius follows at 32 and half_extents at
    // 36.
    u32 flags;
    u16 part_count, opaque_count;
    const ModelPart* parts;
    struct CollisionTree* collision;
    Vec3 centre;
    u32 unknown_28;
    f32 radius;
    Vec3 half_extents;
} Model;

typedef struct {
    // The file record lies right behind the frame, at byte 224. The 23 words after it bring an
    // instance to 320 bytes.
    SceneFrame frame;
    ResourceRecord* file;
    u32 further_members[23];
} ModelInstance;

// Values for the parameter called loading, which models, poses and animations take.
// resource_acquire has an on_thread flag instead: LOAD_NOW is 1 and would switch that flag on.
enum { LOAD_NOW = 1, LOAD_ON_THREAD = 2 };

u32 model_system_start(u32 record_count);
ModelInstance* model_instance_create(const char* name, const char* file, u32 loading);

// src/title/drawing, text: pictures that become textures, and texts
typedef struct {
    // The eight words before it put texture at byte 32. It lies inside the record and is no
    // pointer, so its address is valid only as long as the record is.
    u32 further_members[8];
    u32 texture[5];  // Direct3D's
} TextureRecord;

// The struct has no body here, so the sample can hold a font only by pointer: it gets one from
// text_font_load and hands it to text_set_font and text_font_release.
typedef struct Font Font;

// As source and destination factors they give plain transparency: at an alpha of 0.25 a quarter of
// the text's colour is added to three quarters of what lies behind it.
enum { BY_ALPHA = 4, BY_REST_OF_ALPHA = 5 };  // blending
enum { ALIGN_LEFT = 0, ALIGN_CENTRE = 1 };    // each line to the pen
// For the vertical argument of text_set_layout. The second value is 2, so a truth value cannot
// stand in for it.
enum { ALIGN_BELOW = 0, ALIGN_ABOVE = 2 };    // all lines to the pen
extern u32 bound_vertex_format, bound_vertex_stride;

// The settings are not const here, unlike in heap_system_init, so the call may change them. Read
// them again afterwards.
u8 render_device_create(EngineConfig* settings);
void render_frame_begin(const Vec4* colour, TextureRecord* target);
void render_frame_end(void);
extern f32 viewport_height_scale;
void render_set_viewport(f32 left, f32 right, f32 top, f32 bottom);
void texture_file_register(void);
void render_state_initialise(void);

Font* text_font_load(const char* name);
void text_font_release(Font* font);
// The setters take no text object. What they set stays in globals and holds for later texts too,
// so code that draws sets whatever it relies on. The scale starts at 1 and the window at 640 by
// 480.
void text_set_font(Font* font);
void text_reset_material(u32 source_blend, u32 destination_blend);
void text_set_window(f32 x, f32 y, f32 width, f32 height);
void text_set_layout(u32 horizontal, u32 vertical, u8 wrap, u8 upper_case);
void text_set_colour(f32 red, f32 green, f32 blue, f32 alpha);
void text_set_scale(f32 scale);
void text_set_shadow(f32 x, f32 y);
void text_set_pen(f32 x, f32 y);
// The compiler does not compare the arguments with the format. By the rules of C an f32 arrives as
// an f64, and a u8 or u16 as an int.
void text_layout_draw_formatted(const char* format, ...);

// Bent as model_renderer_evaluate_pose says. The library may have other vertices than the title gave it last: then
// clear what the title has noted.
void model_mesh_draw(const ModelMesh* mesh, u32 unused);

// src/title/models: skeletons, their animations, and what hangs on them
typedef struct PoseObject PoseObject;
typedef struct PlayRecord PlayRecord;
typedef struct NodeAttachment NodeAttachment;

void model_system_start_posing(u32 pose_count);
// The results feed one another: the pose made here goes to model_instance_set_pose, which ties it
// to a model, and to pose_animation_create, whose PlayRecord anim_play_record_start sets going.
PoseObject* pose_object_create(const char* file, u32 loading);
void* model_instance_set_pose(ModelInstance* instance, PoseObject* pose);
PlayRecord* pose_animation_create(PoseObject* pose, const char* file, u32 loading);
void anim_play_record_start(PlayRecord* record, u32 mode, u32 first, u32 last, f32 frames_a_second, f32 fade_time);
u32 anim_play_record_running(PlayRecord* record);
// The number it returns is the node that pose_object_set_node_override and node_attachment_create
// take.
s32 pose_object_find_node(PoseObject* pose, const char* name);
void pose_object_set_node_override(PoseObject* pose, s32 node, const Mat4* turn);
NodeAttachment* node_attachment_create(PoseObject* pose, s32 node);
void model_renderer_evaluate_pose(PoseObject* pose, void* morph_weights);

// src/title/models/model_collision_query.h
u8 model_collision_query_nearest_hit(ModelInstance* instance, const Vec3* start, Vec3* end, Vec3* hit, Vec3* normal,
                                     void* triangle);

// src/title/effects/particles, src/title/scene/mesh_panel.h: particles, which a definition file describes
typedef struct ParticleEmitterRecord ParticleEmitterRecord;
typedef struct GrammarSection GrammarSection;
typedef struct {
    SceneFrame frame;
    u32 further_members[32];
} MeshPanelNode;

// A variable that holds a function's address, not a function. Assigning to it replaces the one
// that was there, so keep the old value if it has to come back.
extern void (*emitter_record_created)(ParticleEmitterRecord* record);
extern Mat4 view_transform, camera_matrix;

// open and close are bare addresses, so the compiler accepts a function of any signature. Whoever
// passes one must see to it that it fits the parser's call.
GrammarSection* grammar_section_add(GrammarSection* parent, const char* name, void* open, void* close);
void* grammar_pass_parent(void* parent);
void grammar_parse_file(const char* name, void* object);
void particle_type_add_grammar(GrammarSection* parent);
void particle_emitter_register(void);
// The function returns nothing: the panel comes back through the second argument, which must point
// to a variable of the caller.
void particle_emitter_record_create_panel(ParticleEmitterRecord* record, MeshPanelNode** panel);
void particle_emitter_record_build(ParticleEmitterRecord* record);
void particle_emitter_record_release(ParticleEmitterRecord* record);
void mesh_panel_register_type(void);
void mesh_panel_draw(MeshPanelNode* panel, const Mat4* world, u8 deferred);

// src/title/sound
typedef struct {
    SceneFrame frame;
    u32 further_members[16];
} SoundEmitter;

typedef struct {
    const char* file;
    f32 loudness, nearest, farthest;
} SoundDefinition;

enum { SOUND_PLAYS = 2 };  // status
enum { STREAMED_MUSIC = 0 };

void sound_emitter_register(void);
SoundEmitter* sound_emitter_create(const char* name);
void sound_emitter_attach(SoundEmitter* emitter, u32 slot, const SoundDefinition* sound);
void sound_emitter_start(SoundEmitter* emitter, u8 loop);
u32 sound_emitter_get_status(SoundEmitter* emitter);
void sound_emitter_update_all(SceneFrame* listener);
void sound_voice_update_all(void);

u8 sound_stream_worker_start(void);
void sound_stream_worker_wake(void);
void sound_stream_wait_for_releases(void);

void music_track_list_create(void);
void music_track_list_destroy(void);
s32 music_track_add(const char* name, u32 kind);
// The track is the number that music_track_add returned. The fade counts in tenths of a second, so
// 20 means two seconds.
void music_track_switch(s32 track, f32 tenths_to_fade);
void music_cue_update(void);

// src/title/hud/timed_icon.h
extern struct {
    // All members are bytes, so there is no padding: visible is byte 0, the 0x57 bytes fill 1 to
    // 0x57, and pinned lies at 0x58.
    u8 visible, further_members[0x57];
    u8 pinned;
} timed_icon;

void timed_icon_spend(f32 step);
void timed_icon_set_callback(void (*restart)(void));
f64 timed_icon_target_level(void);
void timed_icon_restart(void);

// src/title/input, text, menus, levels: the pause menu
typedef struct StringTable StringTable;
typedef struct TitleTimer TitleTimer;
typedef struct {
    // The two s16 share the word at byte 16, which puts repeat_deadline at 20. A control has 24
    // bytes, the step between the elements of InputDevice.controls.
    f32 value;
    u32 axis;
    f32 dead_zone, press_threshold;
    s16 press, is_double_press;
    f32 repeat_deadline;
} InputControl;
typedef struct {
    // control_count bounds the array behind controls: with 8 of them the last index is 7.
    u32 flags, type, port, control_count;
    InputControl* controls;
    u32 further_members[6];
} InputDevice;
typedef struct {
    // The four u8 fill exactly one word, so music_level lies at byte 8. Another flag between them
    // would move the three levels.
    u32 language;
    u8 first_switch, camera_stick_is_plain, has_vibration, has_subtitles;
    f32 music_level, effects_level, speech_level;
} PlayerOptions;

extern u8 pads_are_ready;
extern InputDevice* active_pad;
extern PlayerOptions player_options;
extern TitleTimer* title_clock;
extern f32 hero_health_target;
extern s32 active_port;
extern u32 stopwatch_rate, game_state, requested_level, pause_control;

TitleTimer* title_timer_create(f32 rate);
u32 game_text_set_language(u32 language);
StringTable* game_text_load_table(const char* name);
void string_table_destroy(StringTable* table);
void pad_port_start(void);
InputDevice* active_pad_update(void);
void game_state_set(u32 state);
void game_state_restore(void);
void menu_panel_draw(void);
void pause_menu_load(void);
void pause_menu_release(void);
void pause_menu_update(void);
u8 pause_menu_take_finished(void);
void pause_menu_draw(void);
char* save_manager_create(void);
void level_save_screen_update(void);
void level_save_screen_draw(void);

// src/title/collision/box_triangle_overlap.h
// Some functions take arguments in registers, as their C++ side says: GUEST_REGISTERS(..., ESI, EAX).
static inline u8 box_triangle_overlap_plane(const Vec3* normal, const Vec3* half_extents, f32 offset) {
    u8 result;
    // The function wants normal in ESI, half_extents in EAX and the offset on the stack, which the
    // caller clears again by the 4 bytes. The answer comes back in AL, so EAX is both input and
    // output. ECX and EDX count as overwritten, and "memory" makes the compiler store both vectors
    // before the call.
    __asm__ volatile("push %[offset]; call box_triangle_overlap_plane; add $4, %%esp"
                     : "=a"(result)
                     : "S"(normal), "a"(half_extents), [offset] "r"(offset)
                     : "ecx", "edx", "cc", "memory");
    return result;
}
