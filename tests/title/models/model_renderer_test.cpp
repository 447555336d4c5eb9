// Models drawn: which parts with which materials, how their textures move, and how bones and faces bend them.
#include "title/models/model_renderer.h"

#include "support/drawing_test.h"
#include "support/posing_test.h"
#include "title/drawing/texcoord_layer.h"
#include "title/files/resource_cache.h"
#include "title/level_files/level_object_loader.h"
#include "title/models/animation/value_table.h"
#include "title/models/model_definition.h"
#include "title/models/model_loader.h"
#include "title/models/model_mesh.h"
#include "title/models/model_mesh_build.h"
#include "title/objects/named_objects.h"
#include "title/scene/light_node.h"
#include "title/scene/scene_draw_list.h"
#include "title/scene/scene_frame_placement.h"

using namespace title;

namespace {

class ModelRendererTest : public DrawingTestOn<PosingTest> {
  protected:
    // The file record is marked as loaded by hand and nothing is read for it; its data stays unset
    // until make_model, which a test has to call before it draws.
    void SetUp() override {
        DrawingTestOn::SetUp();
        node_type_start_module();
        model_system_start(0);
        instance = scene_frame_create(GuestText("model"), *model_node_type, sizeof(ModelInstance)).as<ModelInstance>();
        file = heap_new<ResourceRecord>();
        file->state = ResourceRecord::loaded;
        instance->file = file;
    }

    template <class T>
    static Ptr<T> copy(const std::vector<T>& values) {
        const auto memory = heap_new<T>(static_cast<u32>(values.size()));
        std::ranges::copy(values, memory.get());
        return memory;
    }

    /// Materials with a number each, which a draw shows as its blend constant.
    static Ptr<ModelMaterial> materials(u32 first, u32 count) {
        const auto array = heap_new<ModelMaterial>(count);
        for (u32 i = 0; i < count; ++i) {
            array[i].block.source_blend = 10;
            // The alpha n / 255 arrives as the byte n in the top eight bits of the blend constant,
            // where draw() reads it back with a shift by 24. Numbers therefore have to stay within
            // 255.
            array[i].block.constant_alpha = static_cast<f32>(first + i) / 255;
        }
        return array;
    }

    /// A part of one triangle with the materials 10 n and 10 n + 1.
    ModelPart make_part(u32 number) {
        const auto definition = heap_new<PartDef>();
        definition->mesh = heap_new<PartMesh>();
        PartMesh& mesh = *definition->mesh;
        mesh.stages = stage_list_create(0);
        mesh.primitive_kind = PartMesh::triangles;
        mesh.vertex_count = 3;
        mesh.positions = copy<Vec3>({{0, 0, 0}, {1, 0, 0}, {0, 1, 0}});
        mesh.index_count = 3;
        mesh.indices = copy<u16>({0, 1, 2});
        // The mesh and the part share one stage list, so a test that changes part.stages changes
        // what the mesh is drawn with.
        return {.material_count = 2,
                .stages = mesh.stages,
                .scroll_speeds = {},
                .materials = materials(10 * number, 2),
                .mesh = model_mesh_build(definition)};
    }

    void make_model(u32 opaque_count, u32 part_count) {
        const auto model = heap_new<ModelResource>();
        model->opaque_count = static_cast<u16>(opaque_count);
        model->part_count = static_cast<u16>(part_count);
        model->parts = heap_new<ModelPart>(part_count);
        // Parts are numbered from 1, so the first materials of three parts are 10, 20 and 30, and
        // a drawn number tells its part.
        for (u32 i = 0; i < part_count; ++i) {
            model->parts[i] = make_part(i + 1);
        }
        file->data = model;
    }
    ModelResource& model() { return *file->data.as<ModelResource>(); }

    /// Draws the model and returns the numbers of the materials in their order.
    std::vector<u32> draw(bool is_sorted_pass) {
        // Both are cleared so that a test sees the results of this one pass, without draws or
        // queued records from an earlier one.
        renderer->draws.clear();
        *draw_record_count = 0;
        model_renderer_draw(instance, identity, is_sorted_pass);
        std::vector<u32> numbers;
        for (const auto& [state, call] : renderer->draws) {
            numbers.push_back(state.tests->blend_constant >> 24);
        }
        // Whatever the draw fetched must be handed back by its end, also when it drew nothing.
        EXPECT_EQ(file->fetch_count, 0);
        return numbers;
    }

    Ptr<ModelInstance> instance;
    Ptr<ResourceRecord> file;
};

TEST_F(ModelRendererTest, OpaquePartsComeFirst) {
    using Numbers = std::vector<u32>;
    // Without overrides, the first opaque_count parts are drawn directly and the others wait for
    // the sorted pass under one queued record. Overrides are given out by part, and the last
    // serves all parts beyond it: two overrides on three parts give 90, 91, 91. With overrides the
    // sorted pass goes through every part, the opaque ones too, even where nothing was queued.
    const struct {
        u32 opaque_count, part_count, override_count, first_blend;
        Numbers direct, sorted;
        u32 queued;
    } cases[] = {
        {2, 2, 0, 0, {10, 20}, {}, 0},       {1, 3, 0, 0, {10}, {20, 30}, 1},
        {0, 2, 0, 0, {}, {10, 20}, 1},       {2, 2, 1, 0, {90, 90}, {90, 90}, 0},
        {1, 3, 2, 0, {90}, {90, 91, 91}, 1}, {2, 2, 1, 5, {}, {90, 90}, 1},  // the override is see-through
    };
    for (const auto& test : cases) {
        make_model(test.opaque_count, test.part_count);
        instance->override_count = test.override_count;
        instance->overrides = materials(90, 2);
        // Only the first override gets this blend. With a value other than 0 nothing is drawn
        // directly, and the whole model is queued for the sorted pass.
        instance->overrides->block.destination_blend = test.first_blend;
        const auto number = &test - cases;
        EXPECT_EQ(draw(false), test.direct) << number;
        EXPECT_EQ(*draw_record_count, test.queued) << number;
        EXPECT_EQ(draw(true), test.sorted) << number;
        EXPECT_EQ(*draw_record_count, 0u) << number;
    }
    // Six cases with two passes each; a pass that ends without draws counts too. The refused draws
    // below must leave the number as it is.
    EXPECT_EQ(*drawn_model_count, 12u);

    model().flags = ModelDef::no_drawing;
    EXPECT_EQ(draw(false), Numbers());
    file->state = ResourceRecord::loading;
    EXPECT_EQ(draw(false), Numbers());
    EXPECT_EQ(*drawn_model_count, 12u);
}

TEST_F(ModelRendererTest, PupilInTheCorridorIsDrawnOnce) {
    make_model(1, 1);
    const GuestText name("GCFLOOR1CloistersCorridorPupil");  // case does not count
    const auto pupil = heap_new<NamedObject>();
    pupil->node.owner = pupil;
    pupil->name = name;
    pupil->frame = instance;
    named_objects[(*named_object_count)++] = pupil;
    constexpr int longest_search = 1024;  // draws until he is known
    // While the pupil's own frame is this instance, it must be drawn every time, both before and
    // after the search has found him.
    for (int i = 0; i < longest_search; ++i) {
        EXPECT_EQ(draw(false).size(), 1u);
    }
    // Now the pupil is another frame. Neither frame has been moved, so the instance stands in the
    // same place as he does and is left out.
    pupil->frame = scene_frame_create(GuestText("himself"), *model_node_type, sizeof(ModelInstance));
    EXPECT_EQ(draw(false).size(), 0u);
    // Half a unit away it counts as a different figure and is drawn again. Both world matrices are
    // set, so the result does not depend on which one the draw reads.
    instance->worlds[0].translation().x = instance->worlds[1].translation().x = 0.5f;
    EXPECT_EQ(draw(false).size(), 1u);
}

// The handler is a plain function without access to the fixture, so it leaves its target here for
// the test to compare.
Ptr<ModelInstance> evaluated;

/// Chooses the third material, of two.
bool choose_material(Ptr<TypedObject>, Ptr<SceneFrame> target, const Mat4*) {
    evaluated = target.as<ModelInstance>();
    evaluated->material_variant = 2;
    return true;
}
GUEST_FUNCTION(sub_001EF130, choose_material);

TEST_F(ModelRendererTest, TheImageTellsTheKindsOfPrimitives) {
    using nv2a::Primitive;
    constexpr u32 code = 0x1EC000, size = 16;
    // The second case names 2 for two kinds, and such a set is rejected as a whole: kind 4 still
    // draws points, as in the first case. The third case reverses the first and shows that a
    // consistent set is really followed, whatever its order.
    const struct {
        u8 types[5];
        Primitive first, last;
    } cases[] = {{{6, 5, 4, 2, 1}, Primitive::triangle_strip, Primitive::points},
                 {{6, 5, 4, 2, 2}, Primitive::triangle_strip, Primitive::points},  // not to be believed
                 {{1, 2, 4, 5, 6}, Primitive::points, Primitive::triangle_strip}};
    make_model(1, 1);
    for (const auto& [types, first, last] : cases) {
        for (u32 kind = 0; kind < std::size(types); ++kind) {
            // The pieces lie 16 bytes apart and each writes 12, so they do not overlap: kind 2
            // starts at 0x1EC020. Among the five only the byte from types differs.
            const u32 place = code + size * kind;
            put_code(place, {0x6A, 0x01, 0x50, 0x6A, types[kind], 0xE8, 0, 0, 0, 0, 0x6A, 0x04});  // push, call, push
            Ptr<u32>{0x1900F0}[kind] = place;
        }
        // The code is examined here and not while drawing, so this has to follow the writing of
        // all five pieces and be repeated for each case.
        model_mesh_init();
        for (const auto& [kind, primitive] : {std::pair{0u, first}, {4u, last}}) {
            // The kind is changed on a mesh that is already built; each draw translates it anew,
            // so no second build is needed.
            model().parts->mesh->primitive_kind = kind;
            draw(false);
            ASSERT_EQ(renderer->draws.size(), 1u);
            EXPECT_EQ(renderer->draws[0].call.primitive, primitive) << kind;
        }
    }
}

TEST_F(ModelRendererTest, HandlersChooseMaterials) {
    make_model(1, 1);
    const auto type = static_cast<u16>(typed_object_register_type({.evaluate = choose_material}));
    instance->draw_handler = typed_object_create(type, sizeof(TypedObject));
    // The handler asks for variant 2, but the part has only the materials 10 and 11, at 0 and 1.
    // The choice is limited to the last of them.
    EXPECT_EQ(draw(false), std::vector<u32>{11});
    EXPECT_EQ(evaluated, instance);
    // With no material to choose, the draw sets no blend constant, and the 11 from the draw above
    // is still in force. This check therefore depends on that earlier draw.
    model().parts->material_count = 0;
    EXPECT_EQ(draw(false), std::vector<u32>{11}) << "it keeps what was there";
}

TEST_F(ModelRendererTest, TexturesMove) {
    make_model(1, 1);
    const ModelPart& part = *model().parts;
    for (u32 i = 0; i < 3; ++i) {
        // Each of the first three stages gets its own transform, set to identity, so a stage that
        // does not scroll can be recognised by its unchanged matrix.
        stage_list_set_stage(part.stages, i, scrolling_transforms[i]);
        texcoord_layer_set_matrix(scrolling_transforms[i], identity);
    }
    model().parts->scroll_speeds[0] = {0.5f, -0.25f};
    *frame_clock_seconds = 13;
    *scroll_start_time = 10;
    draw(false);
    const Mat4& moved = scrolling_transforms[0]->matrix;
    // Three seconds have passed since the start time. The shifts 0.5 * 3 = 1.5 and -0.25 * 3 =
    // -0.75 are wrapped into the range from 0 to 1, giving 0.5 and 0.25. The stages without a
    // speed keep their identity.
    EXPECT_EQ(moved.rows[2].x, 0.5f);
    EXPECT_EQ(moved.rows[2].y, 0.25f);
    EXPECT_EQ(difference(scrolling_transforms[1]->matrix, identity), 0);

    // The ramp of light and shade points against the light's z axis.
    const auto light = scene_frame_create(GuestText("light"), 0, sizeof(SceneFrame));
    Mat4 place = identity;
    // The axis has length 2 on purpose of the check below: the result is -1 and not -2, so the
    // direction is brought to unit length as well as reversed.
    place.rows[2] = {0, 2, 0, 0};
    scene_frame_place(light, place);
    instance->ramp_light = light;
    stage_list_set_stage(part.stages, 0, *ramp_transform);
    EXPECT_EQ(draw(false).size(), 2u) << "the ramp is drawn once more";
    EXPECT_EQ((*ramp_transform)->matrix.rows[1].x, -1);
    EXPECT_EQ(*ramp_distance, 0);

    model_renderer_set_projection_stage(identity);
    // Takes the screen's range of -1 to 1 to the texture's 0 to 1 and turns y over, since texture
    // rows run downwards. The corner (-1, 1) lands on (0, 0), and (1, -1) lands on (1, 1).
    const Mat4 onto_texture{{{0.5f, 0, 0, 0}, {0, -0.5f, 0, 0}, {0, 0, 0, 0}, {0.5f, 0.5f, 1, 1}}};
    EXPECT_EQ(difference((*projected_transform)->matrix, onto_texture), 0);
}

TEST_F(ModelRendererTest, OneGroupOfPlanesIsEnough) {
    // The sphere reaches from x = 0 to x = 2. Its centre is 1 beyond the first plane, exactly its
    // radius, and touching still counts as visible.
    instance->centre = {1, 0, 0, 1};
    instance->radius = 1;
    *scene_camera_world = identity;
    // x at most 0, y at most 0, and x at most -2
    const Vec4 planes[] = {{1, 0, 0, 0}, {0, 1, 0, 0}, {1, 0, 0, 2}};
    // Each number says how many planes a group has, and the groups take theirs one after another
    // from the array. A sphere is visible when it passes all planes of at least one group. So a
    // group with no planes lets everything through, while having no groups at all lets nothing
    // through.
    const u32 both[] = {2}, last[] = {1, 1, 1}, third_only[] = {0, 3};
    EXPECT_TRUE(model_renderer_is_visible(instance, identity, 1, both, planes));
    // Against the third plane the centre is 1 + 2 = 3 too far out, more than the radius of 1.
    EXPECT_FALSE(model_renderer_is_visible(instance, identity, 1, last, planes + 2));
    EXPECT_TRUE(model_renderer_is_visible(instance, identity, 2, last, planes + 1)) << "the first group";
    EXPECT_TRUE(model_renderer_is_visible(instance, identity, 1, third_only, planes)) << "a group without planes";
    EXPECT_FALSE(model_renderer_is_visible(instance, identity, 0, both, planes));
    Mat4 away = identity;
    // The matrix moves the centre to x = 1.5, which is farther outside the first plane than the
    // radius allows.
    away.translation().x = 0.5f;
    EXPECT_FALSE(model_renderer_is_visible(instance, away, 1, both, planes));
}

/// A mesh on a skeleton. What it has to look like is worked out bone by bone.
class BentMeshTest : public ModelRendererTest {
  protected:
    static constexpr u32 vertex_count = 200, bone_count = 8, morph_count = 3;

    void SetUp() override {
        ModelRendererTest::SetUp();
        std::vector<Bone> bones;
        std::vector<std::vector<Mat4>> keys;
        for (u32 i = 0; i < bone_count; ++i) {
            // The bones form one chain, each hanging on the one before, and bone 0 has no parent.
            // A mistake in combining a bone with its parent therefore carries on to all the later
            // ones.
            bones.push_back({std::to_string(i), i ? std::to_string(i - 1) : "", random_place()});
            keys.push_back({random_place()});
        }
        write_skeleton("data/a.skl", bones);
        write_animation("data/a.anm", keys);
        pose = pose_object_create(GuestText("data/a.skl"), ModelLoading::now);
        play(pose, "data/a.anm", 0);
    }

    Vec3 random_vector() { return random_place().translation(); }

    Ptr<ModelMesh> make_mesh(u32 format) {
        const auto definition = heap_new<PartDef>();
        definition->mesh = heap_new<PartMesh>();
        PartMesh& mesh = *definition->mesh;
        // Weights and morphs are filled in below whatever the format is, so the format alone
        // decides which of them the mesh uses.
        mesh.stages = stage_list_create(format);
        mesh.primitive_kind = PartMesh::triangles;
        mesh.vertex_count = vertex_count;
        mesh.positions = heap_new<Vec3>(vertex_count);
        mesh.normals = heap_new<Vec3>(vertex_count);
        mesh.bone_count = bone_count;
        mesh.weights = heap_new<f32>(vertex_count * bone_count);
        mesh.morph_count = morph_count;
        mesh.morphs = heap_new<Ptr<Vec3>>(morph_count);
        for (u32 i = 0; i < vertex_count; ++i) {
            mesh.positions[i] = random_vector();
            mesh.normals[i] = normalised(random_vector());
            // Vertex i gets at most i % 5 weights, so never more than the four that a built mesh
            // keeps, and every fifth vertex gets none. The same bone can come up twice; the later
            // weight then replaces the earlier.
            for (u32 k = 0; k < i % 5; ++k) {
                mesh.weights[i * bone_count + random() % bone_count] = 0.1f + k;
            }
        }
        for (u32 i = 0; i < morph_count; ++i) {
            mesh.morphs[i] = heap_new<Vec3>(vertex_count);
            std::generate_n(mesh.morphs[i].get(), vertex_count, [&] { return random_vector(); });
        }
        mesh.index_count = 3;
        mesh.indices = copy<u16>({0, 1, 2});
        return model_mesh_build(definition);
    }

    // Works out each vertex again from the built mesh and compares it with what the last draw
    // wrote to the vertex buffer. The morphs come first and the bones bend their result, so the
    // order of the two steps matters.
    void expect_bent(const ModelMesh& mesh, bool has_bones, bool has_morphs) {
        const auto vertices = hle::d3d_vertex_buffer_lock(mesh.vertices, 0).as<u8>();
        Mat4 bones[bone_count];
        for (u32 i = 0; i < bone_count; ++i) {
            pose_object_get_skinning_matrix(pose, static_cast<s32>(i), bones[i]);
        }
        for (u32 i = 0; i < vertex_count; ++i) {
            // A mesh may have no rest positions; the position then has to come from the morphs.
            Vec3 position = mesh.rest_positions ? mesh.rest_positions[i] : Vec3{}, normal = mesh.rest_normals[i];
            if (has_morphs) {
                // The weights are those of the face table in the test, 0.25, 0 and 2, so the
                // middle morph drops out. Morphs are whole positions and not offsets, which is why
                // the sum replaces the rest position. Normals are not morphed.
                position = mesh.morphs[0][i] * 0.25f + mesh.morphs[2][i] * 2;
            }
            if (has_bones) {
                Vec3 place{}, direction{};
                for (u32 k = 0; k < mesh.bone_counts[i]; ++k) {
                    place += transform(position, bones[mesh.bones[i][k]]) * mesh.weights[i][k];
                    // Normals are turned but not shifted, and their weighted sum is not brought
                    // back to unit length. A vertex without bones ends at zero in both sums.
                    direction += rotate(normal, bones[mesh.bones[i][k]]) * mesh.weights[i][k];
                }
                position = place;
                normal = direction;
            }
            const Ptr<u8> vertex = vertices + i * mesh.vertex_size;
            EXPECT_LT(distance((vertex + mesh.position_offset).as<Vec3>()[0], position), 0.0001) << i;
            EXPECT_LT(distance((vertex + mesh.normal_offset).as<Vec3>()[0], normal), 0.0001) << i;
        }
    }

    Ptr<PoseObject> pose;
};

TEST_F(BentMeshTest, VerticesFollowBonesAndFaces) {
    constexpr u32 normals = StageList::normals, bones = StageList::bone_weights, morphs = StageList::morph_targets;
    const auto face = heap_new<ValueTable>();
    // One row with a weight for each morph is the whole table. It is hung on a play record by
    // hand, marked as loaded, so no file is needed.
    face->row_length = morph_count;
    face->row_count = 1;
    face->rows = heap_new<Ptr<f32>>();
    *face->rows = copy<f32>({0.25f, 0, 2});
    *value_player_type = typed_object_register_type({.evaluate = value_player_update});
    const auto player = value_player_create();
    const auto row = typed_instance_create(player, sizeof(FilePlayRecord)).as<FilePlayRecord>();
    row->file = heap_new<ResourceRecord>();
    row->file->state = ResourceRecord::loaded;
    row->file->data = face;

    const auto stiff = make_mesh(normals | bones);
    // No pose has been evaluated yet, so even a mesh with bone weights must come out in its rest
    // shape.
    model_mesh_draw(stiff, 0);
    expect_bent(*stiff, false, false);

    // The pose is left in a shared record that later calls of model_mesh_draw read, so it has to
    // be evaluated before them.
    model_renderer_evaluate_pose(pose, player);
    // The face weights are set in both rounds, but the first format has no morphs and must ignore
    // them.
    for (const u32 format : {normals | bones, normals | bones | morphs}) {
        const auto mesh = make_mesh(format);
        model_mesh_draw(mesh, 0);
        expect_bent(*mesh, true, format & morphs);
    }
    // Evaluating nothing clears the shared record; otherwise the next mesh would be bent by this
    // skeleton.
    model_renderer_evaluate_pose(nullptr, nullptr);
    EXPECT_FALSE(pose_record->bones || pose_record->morph_weights);
    // One stiff and two bent meshes of one triangle each: three draws, three triangles and nine
    // indices.
    EXPECT_EQ(renderer->draws.size(), 3u);
    EXPECT_EQ(*drawn_triangle_count, 3u);
    EXPECT_EQ(*drawn_index_count, 9u);
    model_mesh_draw(nullptr, 0);
}

}  // namespace
