// Models from text definitions and from compiled files, sound and damaged ones.
#include "title/models/model_loader.h"

#include <cstring>
#include <ctime>
#include <random>

#include "hle/d3d8_calls.h"
#include "support/disc_test.h"
#include "title/collision/collision_tree.h"
#include "title/drawing/render_device.h"
#include "title/drawing/stage_list.h"
#include "title/files/file_path.h"
#include "title/files/resource_loader.h"
#include "title/models/model_collision_mesh.h"
#include "title/models/model_definition.h"
#include "title/models/model_mesh.h"
#include "title/models/model_system.h"
#include "title/system/title_lock.h"

using namespace title;

namespace {

// What a texture is to these tests: a copy of the path that it was loaded from.
Ptr<void> load_picture(Ptr<char> name) {
    // The prefix may take 128 of the 256 bytes, which leaves the other half for the name.
    const Ptr<char> picture = heap_new<char>(256);
    file_path_get_prefix(picture, 128);
    std::strcat(picture.get(), name.get());
    return picture;
}
GUEST_FUNCTION(sub_001F1000, load_picture);

// Frees what load_picture made. The tests compare the number of heap blocks before and after, so a
// texture that the loader forgets to release shows up there.
void release_picture(Ptr<char>, Ptr<void> picture) {
    heap_free(picture);
}
GUEST_FUNCTION(sub_001F1010, release_picture);

/// A text with the line ends that definition files have.
std::string lines(std::string text) {
    // The step of two passes the new \r and the \n behind it; a smaller one would find the same
    // line end again and never finish.
    for (std::size_t i = 0; (i = text.find('\n', i)) != std::string::npos; i += 2) {
        text.insert(i, "\r");
    }
    return text;
}

// The order is chosen to be changed by the loader: the blended window comes first but must end
// behind the opaque walls, and the empty part between them must vanish, so three announced parts
// become two. The walls list three triangles but announce two, name a texture with a foreign
// folder, and leave one texture blank.
const std::string house = lines(R"(// A house with a window, and a part without triangles
Model
{
    Parts(3)
    Part
    {
        Name(window)
        Textures(glass.tga)
        Blend(alpha, 1-alpha)
        Intangible(1)
        Points(3)
        Faces(1)
        Vertices
        {
            Vertex
            {
                At(0, 0, 4)
            }
            Vertex
            {
                At(1, 0, 4)
            }
            Vertex
            {
                At(0, 1, 4)
            }
        }
        Triangles
        {
            Corners(0, 1, 2)
        }
    }
    Part
    {
    }
    Part
    {
        Textures(C:\art\walls/Brick.tga,, dirt.tga)
        Textures()
        Has({1uv, lit , scroll0,mirror1, ramp2})
        Scroll(0.5, 0)
        Surface(7)
        Points(4)
        Faces(2)
        Vertices
        {
            Vertex
            {
                At(-2, 0, 0)
                Normal(0, 0, 2)
            }
            Vertex
            {
                At(2, 0, 0)
            }
            Vertex
            {
                At(2, 3, 0)
            }
            Vertex
            {
                At(-2, 3, 0)
                Colour(2, -1, 0.5, 1)
            }
        }
        Triangles
        {
            Corners(0, 1, 2)
            Corners(0, 2, 3)
            Corners(0, 1, 2)
        }
    }
}
)");

class ModelLoaderTest : public DiscTest {
  protected:
    void SetUp() override {
        DiscTest::SetUp();
        start_resource_cache();
        model_system_start(0);
        // Textures whose names end in tga now go to load_picture, so the tests can read from a
        // texture's data which path was asked for.
        resource_type_register(GuestText("tga"), load_picture, release_picture);
        title_lock_initialise(render_lock);
    }

    Ptr<ModelResource> load(const std::string& name) { return model_loader_load(GuestText(name)); }
    void release(Ptr<ModelResource> model) { model_loader_release(GuestText(""), model); }

    static const u8* vertices(const ModelMesh& mesh) {
        return hle::d3d_vertex_buffer_lock(mesh.vertices, 0).as<u8>().get();
    }

    // Holds a model from a compiled file against the same model built from its text definition.
    // Corners and vertices must agree byte for byte, two bytes to a corner; the radius may differ
    // by rounding. A failed ASSERT leaves only this function, and the calling test goes on to
    // release its models.
    static void compare(const ModelResource& compiled, const ModelResource& draft) {
        EXPECT_TRUE(compiled.collision->is_stored);
        EXPECT_EQ(compiled.collision->root->leaf, 0u);
        EXPECT_EQ(compiled.collision->vertex_count, draft.collision->vertex_count);
        EXPECT_EQ(compiled.centre.x, draft.centre.x);
        EXPECT_FLOAT_EQ(compiled.radius, draft.radius);
        ASSERT_EQ(compiled.part_count, 2);
        ASSERT_EQ(draft.part_count, 2);
        for (u32 i = 0; i < 2; ++i) {
            const ModelMesh &a = *compiled.parts[i].mesh, &b = *draft.parts[i].mesh;
            EXPECT_EQ(a.vertex_format, 0x142u);
            ASSERT_EQ(a.vertex_count, b.vertex_count);
            ASSERT_EQ(a.index_count, b.index_count);
            EXPECT_EQ(std::memcmp(a.indices.get(), b.indices.get(), a.index_count * 2u), 0);
            const u8 *const bytes_a = vertices(a), *const bytes_b = vertices(b);
            EXPECT_EQ(std::memcmp(bytes_a, bytes_b, a.vertex_count * a.vertex_size), 0);
        }
    }

    /// The items of a compiled file.
    static std::vector<std::string> items_of(const std::string& file) {
        // A file is a header of 12 bytes and then chunks: the number of items, a word that is
        // passed over here, the size of each item, and the items themselves. A first chunk with
        // items of 16 and 8 bytes has its sizes at 20 and 24 and its items at 28 and 44, and the
        // next chunk begins at 52.
        std::vector<std::string> items;
        for (std::size_t chunk = 12; chunk < file.size();) {
            const u32 count = word(file, chunk);
            std::size_t item = chunk + 8 + 4 * count;
            for (u32 i = 0; i < count; ++i) {
                items.push_back(file.substr(item, word(file, chunk + 8 + 4 * i)));
                item += items.back().size();
            }
            chunk = item;
        }
        return items;
    }

    /// A compiled file with a chunk for each item.
    static std::string compile(const std::vector<std::string>& items) {
        std::string file(12, '\0');
        for (const std::string& item : items) {
            const u32 size = static_cast<u32>(item.size());
            // The three words are the number of items, the size of all of them and the size of the
            // first; with one item in a chunk the last two are equal.
            for (const u32 number : {1u, size, size}) {
                append(file, number);
            }
            file += item;
        }
        return file;
    }

    // Gives a reference into the item, so a test can write through it. The place counts bytes, not
    // words, and four bytes must follow it.
    static u32& word(std::string& item, std::size_t place) { return reinterpret_cast<u32&>(item[place]); }
    static u32 word(const std::string& item, std::size_t place) { return reinterpret_cast<const u32&>(item[place]); }

    /// Changes a number of a file, cuts the file off, or repeats a piece of it.
    static void damage(std::string& file, bool is_binary, std::mt19937& random) {
        const std::size_t place = random() % file.size();
        if (random() % 8 == 0) {
            // At least eight bytes stay, because the next damage may hit the same file: it divides
            // by the size and takes 4 from it, and neither may meet an empty file.
            file.resize(std::max<std::size_t>(place, 8));
        } else if (random() % 8 == 0) {
            file.insert(place, file.substr(random() % file.size(), random() % 200));
        } else if (is_binary) {
            constexpr u32 words[] = {0, 1, 2, 9, 0x7FFF, 0x8001, 0x10000, 0x7FFFFFFF, 0x80000000, 0xFFFFFFFF};
            const u32 word = words[random() % std::size(words)];
            // Most numbers are hit only by a write at a multiple of four: place 1003 becomes 1000.
            // The upper bound keeps all four bytes inside a file that was cut to an odd size.
            std::memcpy(&file[std::min(place / 4 * 4, file.size() - 4)], &word, 4);
        } else {
            constexpr const char* texts[] = {"-1", "4", "70000", "99999999999", "nan", "", "}\r", "{", "(", "\r\r"};
            // Looks for the next digit, since a changed number does more harm than a changed
            // letter: Points(4) can become Points(70000) or Points(). Behind the last digit the
            // character at the place itself is replaced.
            const std::size_t number = file.find_first_of("0123456789", place);
            file.replace(number == std::string::npos ? place : number, 1, texts[random() % std::size(texts)]);
        }
    }
};

TEST_F(ModelLoaderTest, ReadsATextDefinition) {
    write("data/house.mdl", house);
    file_path_set_prefix(GuestText("data\\"));
    const u32 blocks_before = heap()->block_count;
    const Ptr<ModelResource> model = load("house.mdl");
    ASSERT_TRUE(model);
    // The empty part is gone, and the walls now come before the window, as the checks of parts[0]
    // and parts[1] rely on.
    EXPECT_EQ(model->part_count, 2);
    EXPECT_EQ(model->opaque_count, 1);
    EXPECT_EQ(model->centre.y, 1.5f);
    EXPECT_EQ(model->half_extents.x, 2);
    // Half of the box of both parts: 2 along x, 1.5 along y and 2 along z. The window at z = 4
    // counts here although nothing can bump into it.
    EXPECT_NEAR(model->radius, std::sqrt(4 + 2.25 + 4), 1e-5);

    const ModelPart& walls = model->parts[0];
    EXPECT_EQ(walls.material_count, 2u);
    EXPECT_EQ(walls.stages->format, 0x11u);
    EXPECT_EQ(walls.stages->count, 3u);
    // The digit at the end of a word names its stage: scroll0, mirror1 and ramp2 fill the stages
    // 0, 1 and 2.
    EXPECT_EQ(walls.stages->stages[0], scrolling_transforms[0]);
    EXPECT_EQ(walls.stages->stages[1], *mirroring_transform);
    EXPECT_EQ(walls.stages->stages[2], *ramp_transform);
    const auto& textures = walls.materials[0].textures;
    EXPECT_STREQ(textures[0]->data.as<char>().get(), "textures\\Brick.tga");
    EXPECT_FALSE(textures[1]);
    EXPECT_STREQ(textures[2]->data.as<char>().get(), "textures\\dirt.tga");
    EXPECT_EQ(walls.materials[0].block.colours, 2u);
    EXPECT_EQ(walls.materials[1].block.colours, 0u);
    EXPECT_EQ(model->parts[1].materials->block.destination_blend, 5u);

    ASSERT_TRUE(model->collision);
    const Ptr<CollisionNode> root = model->collision->root;
    EXPECT_EQ(model->collision->vertex_count, 4u);
    EXPECT_EQ(root->leaf, 2u) << "only the two triangles that were announced, and not the window";
    EXPECT_EQ(root->triangles[1].surface, 7);
    release(model);
    EXPECT_EQ(heap()->block_count, blocks_before);
}

TEST_F(ModelLoaderTest, ReadsMaterialsBonesAndMorphTargets) {
    // Each inner Morph is one target, and the first is left empty on purpose. At(2, ...) names a
    // vertex that the part does not have. The empty Model at the end must not replace the one that
    // includes this file.
    write("data/smile.txt", lines(R"(Morph
{
    Count(2)
    Morph
    {
    }
    Morph
    {
        Vertices
        {
            At(1, 4, 5, 6)
            At(2, 7, 8, 9)
        }
        Vertices
        {
            At(0, 7, 8, 9)
        }
    }
}
Model
{
}
)"));
    // Mixes upper and lower case, lists with and without braces, an unknown word among the
    // combiners, and an included file that does not exist. None of these may stop the reading.
    write("data/face.mdl", lines(R"(Model
{
    Parts(1)
    Bones(2)
    Part
    {
        Hide(neither)
        Textures(Alpha.tga)
        Has(colours, {2UV,scroll3})
        Combine({c4, c11,unheard , c20})
        Emissive(1, 2, 3, 4)
        Repeat(1, 0, 0, 1)
        Hide(fro)
        Opacity(0.5)
        Points(2)
        Vertices
        {
            Vertex
            {
                Weights(0.25, 0.75, 1)
            }
            Vertex
            {
                Weights(1)
                Normal(0, 0, 0)
                Colour(2, -1, 0.5, 1)
            }
            Vertex
            {
                At(1, 2, 3)
            }
        }
    }
    Include(data/smile.txt)
    Include(data/missing.txt)
}
)"));
    const u32 blocks_before = heap()->block_count;
    const Ptr<ModelDef> model = model_definition_read(GuestText("data/face.mdl"));
    ASSERT_TRUE(model && model->part_count == 1);
    const PartDef& part = model->parts[0];
    EXPECT_EQ(part.format, 0x160012u);
    EXPECT_STREQ(part.stage_names[3], scrolling_stage.get());
    EXPECT_EQ(part.collision, PartDef::no_collision);
    const MaterialBlock& material = part.layers->block;
    EXPECT_EQ(material.colours, 4u);
    EXPECT_EQ(material.alphas, 20u);
    EXPECT_EQ(material.shine_power, 4);
    // One pair of numbers for each texture: a 0 in the first place gives 1 and a 0 in the second
    // gives 2, so the pairs (1, 0) and (0, 1) become 2 and 1.
    EXPECT_EQ(material.clamping[0], 2u);
    EXPECT_EQ(material.clamping[1], 1u);
    // Hide stands twice in the part, and the later one counts.
    EXPECT_EQ(material.culling, MaterialBlock::cull_reversed);
    EXPECT_EQ(material.constant_alpha, 0.5f);

    const PartMesh& mesh = *part.mesh;
    EXPECT_FALSE(mesh.positions) << "the third vertex was not announced";
    EXPECT_EQ(mesh.weights[1], 0.75f);
    // With two bones each vertex has two weights, so index 2 is the first weight of the second
    // vertex. The third weight given for the first vertex is dropped.
    EXPECT_EQ(mesh.weights[2], 1);
    // A normal without length cannot be scaled to 1 and becomes one along z.
    EXPECT_EQ(mesh.normals[1].z, 1);
    EXPECT_EQ(mesh.colours[1].x, 1);
    EXPECT_EQ(mesh.colours[1].y, 0);
    ASSERT_EQ(mesh.morph_count, 2u);
    // Vertex 1 has no place in the empty target 0, so it stays at zero there; target 1 has 4, 5, 6
    // for it.
    EXPECT_EQ(mesh.morphs[0][1].x, 0);
    EXPECT_EQ(mesh.morphs[1][1].z, 6);
    model_definition_release(model);
    EXPECT_EQ(heap()->block_count, blocks_before);
}

TEST_F(ModelLoaderTest, ReadsCompiledFilesHoweverTheyAreDivided) {
    write("data/boat.mdlc", read_sample("models/boat.mdlc"));
    // The same items, each in a chunk of its own: the loader must go by their order and not by how
    // they are grouped.
    write("data/pieces.mdlc", compile(items_of(read_sample("models/boat.mdlc"))));
    write("data/draft.mdl", read_sample("models/boat.mdl"));
    write("data/draft.mdlc", read_sample("models/boat.mdlc").substr(0, 1000));  // damaged: the definition counts
    const u32 blocks_before = heap()->block_count;
    const Ptr<ModelResource> draft = load("data/draft.mdl");
    // Only the compiled files exist under these two names, so asking for the .mdl must lead to the
    // .mdlc beside it.
    for (const char* name : {"data/boat.mdl", "data/pieces.mdl"}) {
        const Ptr<ModelResource> compiled = load(name);
        ASSERT_TRUE(compiled && draft);
        compare(*compiled, *draft);
        release(compiled);
    }
    release(draft);
    EXPECT_EQ(heap()->block_count, blocks_before);
    EXPECT_EQ(*collision_memory, 0u);
}

TEST_F(ModelLoaderTest, LosesOnlyTheDamagedThingsOfACompiledFile) {
    // Places of items in the sample boat.mdlc, counted from 0 through all its chunks; another
    // sample needs other numbers. The second mesh is item 18 + 11 = 29 and its positions are item
    // 31.
    enum Item { definition, part_definitions, tree_vertices = 13, leaf = 16, mesh = 18, corners, positions, normals };
    constexpr u32 targets = 28;
    constexpr u32 second_mesh = 11;  // items behind the first
    using Items = std::vector<std::string>;
    const struct {
        const char* what;
        // A plain function pointer takes only lambdas that capture nothing. The places used inside
        // them are constants and need no capture.
        void (*damage)(Items& items);
        bool has_collision, has_meshes[2];
    } cases[] = {
        {"nothing", [](Items&) {}, true, {true, true}},
        {"a corner", [](Items& items) { word(items[corners], 0) = 99; }, true, {true, true}},
        {"opaque parts",
         [](Items& items) { word(items[definition], offsetof(ModelDef, opaque_count)) = 99; },
         true,
         {true, true}},
        {"normals", [](Items& items) { items[normals].resize(12); }, true, {true, true}},
        {"positions", [](Items& items) { items[second_mesh + positions].resize(12); }, true, {true, false}},
        {"a corner to bump into", [](Items& items) { word(items[leaf], 0) = 99; }, true, {true, true}},
        {"places to bump into", [](Items& items) { items[tree_vertices].clear(); }, false, {true, true}},
        {"a morph target too many",
         [](Items& items) {
             // Everything here fits together, the flag, the count, the table with four bytes for
             // each target and the targets themselves, so the limit is the only thing broken. The
             // new items push the second mesh further back.
             constexpr u32 count = PartMesh::morph_limit + 1;
             word(items[part_definitions], offsetof(PartDef, format)) |= StageList::morph_targets;
             word(items[mesh], offsetof(PartMesh, morph_count)) = count;
             items[targets].resize(count * sizeof(u32));
             items.insert(items.begin() + targets + 1, count, std::string(items[positions]));
         },
         true,
         {true, true}},
    };
    // Keeps what is written to stderr about the damaged files out of the test's output; it is
    // thrown away at the end.
    testing::internal::CaptureStderr();
    const u32 blocks_before = heap()->block_count;
    for (const auto& test : cases) {
        Items items = items_of(read_sample("models/boat.mdlc"));
        test.damage(items);
        write("data/boat.mdlc", compile(items));
        const Ptr<ModelResource> model = load("data/boat.mdl");
        ASSERT_TRUE(model) << test.what;
        EXPECT_EQ(bool(model->collision), test.has_collision) << test.what;
        for (u32 i = 0; i < 2; ++i) {
            EXPECT_EQ(bool(model->parts[i].mesh), test.has_meshes[i]) << test.what;
        }
        release(model);
        EXPECT_EQ(heap()->block_count, blocks_before) << test.what;
        EXPECT_EQ(*collision_memory, 0u) << test.what;
    }
    testing::internal::GetCapturedStderr();
}

TEST_F(ModelLoaderTest, LargeGroundsHaveNoHoles) {
    constexpr u32 triangles = 30'000;  // in a strip along the x axis; 21,845 can be drawn
    // Announces 15,000 parts but writes one. The lines end in a bare \r here, not in \r\n as in
    // the other definitions.
    std::string text = "Model\r{\rParts(15000)\rPart\r{\rPoints(" + std::to_string(triangles + 2) + ")\rFaces(" +
                       std::to_string(triangles) + ")\rVertices\r{\r";
    for (u32 i = 0; i < triangles + 2; ++i) {
        text += "Vertex\r{\rAt(" + std::to_string(i) + ", 0, " + std::to_string(i % 2) + ")\r}\r";
    }
    text += "}\rTriangles\r{\r";
    for (u32 i = 0; i < triangles; ++i) {
        // Each triangle shares two corners with the next, so n triangles need n + 2 vertices.
        // Their z changes between 0 and 1, which gives each triangle an area.
        text += "Corners(" + std::to_string(i) + ", " + std::to_string(i + 1) + ", " + std::to_string(i + 2) + ")\r";
    }
    write("data/ground.mdl", text + "}\r}\r}");

    const std::clock_t start = std::clock();  // the processor's time: other programs do not count
    const Ptr<ModelResource> model = load("data/ground.mdl");
    EXPECT_LT(std::clock() - start, CLOCKS_PER_SEC) << "with 14,999 empty parts";
    ASSERT_TRUE(model && model->collision);
    EXPECT_EQ(model->part_count, 1);
    // The vertices reach from x = 0 to 30,001, so half of that shows that the collision covers the
    // whole strip, even the triangles that are too many to draw.
    EXPECT_NEAR(model->collision->root->half_extents.x, (triangles + 1) / 2.0, 1);
    EXPECT_EQ(model->parts[0].mesh->index_count, PartMesh::index_limit);
    release(model);
}

TEST_F(ModelLoaderTest, LosesNothingByDamagedFiles) {
    testing::internal::CaptureStderr();
    // A fixed seed gives the same damage in each run, so a round that fails can be repeated.
    std::mt19937 random(1);
    const u32 blocks_before = heap()->block_count;
    for (u32 round = 0; round < 400; ++round) {
        const bool is_compiled = round % 2;
        // Of the 400 rounds 200 damage the compiled file, 100 the house and 100 the definition of
        // the boat.
        std::string file = is_compiled ? read_sample("models/boat.mdlc")
                           : round % 4 ? house
                                       : read_sample("models/boat.mdl");
        // Starting at 0 to 3 gives one to four damages, so no file stays as it was read.
        for (u32 i = random() % 4; i < 4; ++i) {
            damage(file, is_compiled, random);
        }
        write(is_compiled ? "data/bad.mdlc" : "data/bad.mdl", file);
        // In the odd rounds the definition damaged in the round before is still there, so a
        // compiled file that is refused leads on to another damaged one.
        release(load("data/bad.mdl"));
        // A compiled file left here would be taken before the definition of the next round. When
        // there is none, remove just returns false.
        std::filesystem::remove(folder + "/data/bad.mdlc");
        ASSERT_EQ(heap()->block_count, blocks_before) << "after round " << round;
    }
    testing::internal::GetCapturedStderr();
}

}  // namespace
