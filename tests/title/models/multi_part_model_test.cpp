// Models of several parts: which files they have, how they play as one, and that they go on after a reload.
#include "title/models/multi_part_model.h"

#include "support/posing_test.h"
#include "title/files/file_path.h"
#include "title/files/resource_cache.h"
#include "title/models/animation/node_attachment.h"
#include "title/models/animation/track_player.h"
#include "title/models/animation/value_table.h"
#include "title/models/multi_part_model_control.h"
#include "title/objects/named_objects.h"
#include "title/system/name_string_pool.h"
#include "title/system/text_compare.h"

using namespace title;

namespace {

Ptr<char> keep(const std::string& text) {
    const Ptr<char> copy = heap_new<char>(static_cast<u32>(text.size() + 1));
    // Copying from a std::string writes no terminator, so the end of the text relies on the extra
    // byte from heap_new being zero.
    text.copy(copy.get(), text.size());
    return copy;
}

class MultiPartModelTest : public PosingTest {
  protected:
    void SetUp() override {
        PosingTest::SetUp();
        value_table_register();
        std::filesystem::create_directories(folder + "/models/bear");
        file_path_set_prefix(GuestText("models\\bear\\"));
        *level_names_pool = name_string_pool_create(2048);
        def = heap_new<MultiPartModelDef>();
        def->folder = keep("bear");
        // The file has to exist before its entry is added, because ModelLoading::now reads it at
        // once. The order of the nodes gives their numbers: hip is 0 and paw is 1.
        write_skeleton(path + "_body.skl", {{"hip", "", identity}, {"paw", "hip", identity}});
        add("bear_body.skl", MultiPartEntry::skeleton);
        add("bear_face", MultiPartEntry::value_table);
        add("bear_body", MultiPartEntry::nothing);
    }

    Ptr<MultiPartEntry> add(const char* file, MultiPartEntry::Kind kind, const char* node = "") {
        return multi_part_def_add_entry(def, GuestText(file), GuestText(node), kind, ModelLoading::now);
    }

    Ptr<MultiPartModel> create(const char* name, ModelLoading loading = ModelLoading::now) {
        // A part's file name is the entry's name followed by the model's, as in bear_bodywalk.anm.
        // It is written first so that the model finds it. The hip has three keys, which makes 2
        // the last frame.
        write_animation(path + "_body" + std::string(name) + ".anm", {{identity, identity, identity}});
        return multi_part_model_create(def, GuestText(name), loading);
    }

    const std::string path = "models/bear/bear";
    Ptr<MultiPartModelDef> def;
};

TEST_F(MultiPartModelTest, HasThePartsThatHaveFiles) {
    // The entry keeps only what sets it apart: the folder's name in front and the extension are
    // taken off bear_body.skl.
    EXPECT_STREQ(&*def->entries[0].name, "_body");
    EXPECT_EQ(def->entries[0].player, def->pose);
    EXPECT_EQ(create("walk")->part_count, 1);
    write(path + "_facesing.val", "Table\r\n{\r\n}");
    const Ptr<MultiPartModel> singing = create("sing");
    ASSERT_EQ(singing->part_count, 2);
    EXPECT_EQ(singing->parts[1].entry->kind, MultiPartEntry::value_table);
    EXPECT_TRUE(singing->parts[1].part);
    // A model without files is still created, only with no parts, so callers get a pointer they
    // can use.
    EXPECT_EQ(multi_part_model_create(def, GuestText("fly"), ModelLoading::now)->part_count, 0);
    const std::string too_long(40, 'x');
    // The animation file is written here too, so it is the length of the name and not a missing
    // file that leaves the model empty.
    EXPECT_EQ(create(too_long.c_str())->part_count, 0);
    EXPECT_EQ(multi_part_def_find_model(*def, GuestText("SING")), singing);
    // The lookup for scripts passes over a model of the right name until it is marked as loaded by
    // a script.
    EXPECT_FALSE(multi_part_def_find_script_model(*def, GuestText("sing")));
    singing->is_script_loaded = 1;
    EXPECT_EQ(multi_part_def_find_script_model(*def, GuestText("sing")), singing);
}

TEST_F(MultiPartModelTest, NodesAreFoundInASkeletonThatIsNotNeededNow) {
    // The entry added next needs the skeleton to turn "paw" into a number. It must find it and
    // still leave the skeleton idle afterwards.
    pose_object_suspend(def->pose);
    const Ptr<MultiPartEntry> hat = add("bear_hat", MultiPartEntry::skeleton_node, "paw");
    EXPECT_EQ(hat->player.as<NodeAttachment>()->node, 1);
    EXPECT_TRUE(def->pose->flags & PoseObject::skeleton_is_idle);
    def->pose = nullptr;
    // Without a pose there is nothing to attach to: the entry is still returned, but it has no
    // player.
    EXPECT_FALSE(add("bear_hat", MultiPartEntry::skeleton_node, "paw")->player);
}

TEST_F(MultiPartModelTest, FadesInOnlyWhenAnotherModelPlayed) {
    const Ptr<MultiPartModel> walk = create("walk"), run = create("run");
    const auto play = [&](Ptr<MultiPartModel> model, f32 fade) {
        multi_part_model_play(model, PlayMode::loop, 0, 2, 24, fade);
        return model->parts->part->fade_time;
    };
    EXPECT_EQ(play(walk, 0.2f), 0.2f);
    EXPECT_EQ(play(run, 0.2f), 0.2f);
    // The same call again changes nothing, so the fade of 0.2 stays. With a different fade, as in
    // the next line, the model starts anew, and since it was itself the last one played it starts
    // without a fade.
    EXPECT_EQ(play(run, 0.2f), 0.2f);
    EXPECT_EQ(play(run, 0.5f), 0);
    EXPECT_EQ(play(walk, 0.5f), 0.5f);
    EXPECT_EQ(def->last_played, walk);
}

TEST_F(MultiPartModelTest, StaysWhereItIsWhenAFadeTurnsBack) {
    const auto create_at = [&](const char* name, f32 height) {
        Mat4 place = identity;
        place.translation().y = height;
        // Both keys are the same, so a model holds one height and any value in between can only
        // come from a fade.
        write_animation(path + "_body" + std::string(name) + ".anm", {{place, place}});
        return multi_part_model_create(def, GuestText(name), ModelLoading::now);
    };
    const Ptr<MultiPartModel> climb = create_at("climb", 100), stand = create_at("stand", 0);
    const Ptr<MultiPartModel> walk = create_at("walk", 1), run = create_at("run", 2);
    const auto height_after = [&](Ptr<MultiPartModel> model, f32 passed) {
        multi_part_model_play(model, PlayMode::loop, 0, 1, 24, 0.5f);
        *frame_clock_seconds += passed;
        Mat4 hip;
        pose_object_get_node_matrix(def->pose, 0, hip);
        return hip.translation().y;
    };
    EXPECT_EQ(height_after(climb, 1), 100);
    EXPECT_EQ(height_after(stand, 1), 0);
    // Half of the 0.5 second fade from 0 to 1 has passed. Turning back to stand at this moment
    // must begin at 0.5 and not jump to 1.
    EXPECT_EQ(height_after(walk, 0.25f), 0.5);
    EXPECT_EQ(height_after(stand, 0), 0.5);
    // The fade back to stand goes on beneath the new one: after 0.125 seconds it has come from 0.5
    // down to 0.25. Run has a share of a quarter by then, so the height is 0.75 * 0.25 + 0.25 * 2
    // = 0.6875.
    EXPECT_EQ(height_after(run, 0.125f), 0.6875);
    EXPECT_NEAR(height_after(walk, 0), 0.6875, 0.0001);
    EXPECT_EQ(height_after(walk, 0.5f), 1);

    // Starts again from a settled state. At a height of 100 even a small share of climb left over
    // would show in the values that follow.
    EXPECT_EQ(height_after(climb, 1), 100);
    EXPECT_EQ(height_after(stand, 1), 0);
    // The animation has no keys for the hip and one for the paw. Although it lies on top, the
    // hip's height must still come from the models below it.
    write_animation("models/bear/cast.anm", {{}, {identity}});
    const Ptr<PoseAnimation> cast = play(def->pose, "cast.anm", 0);
    pose_object_set_top_animation(def->pose, cast);
    EXPECT_EQ(height_after(walk, 0.25f), 0.5);
    EXPECT_EQ(height_after(stand, 0), 0.5) << "an arm that casts hides no movement";
}

TEST_F(MultiPartModelTest, GoesOnWhereItWasAfterAReload) {
    const Ptr<MultiPartModel> walk = create("walk"), run = create("run");
    // The reload has to find its files without the prefix under which they were first loaded.
    file_path_set_prefix(empty_text);
    // At one frame a second, 4.5 seconds lead to frame 4.5, of which the reload restores the whole
    // frame 4. The 100 seconds spent unloaded do not count.
    multi_part_model_play(walk, PlayMode::loop, 0, 10, 1, 0);
    *frame_clock_seconds += 4.5f;
    multi_part_def_unload(*def);
    EXPECT_EQ(multi_part_model_get_frame(walk), 0);
    EXPECT_FALSE(multi_part_model_is_ready(walk));
    EXPECT_TRUE(def->pose->flags & PoseObject::skeleton_is_idle);
    *frame_clock_seconds += 100;
    multi_part_def_reload(*def, false);
    EXPECT_TRUE(multi_part_model_is_ready(walk));
    EXPECT_EQ(multi_part_model_get_frame(walk), 4);
    EXPECT_EQ(multi_part_model_is_playing(walk), PlayMode::loop);
    // Only what was playing is started again; a model that stood still stays stopped.
    EXPECT_EQ(multi_part_model_is_playing(run), PlayMode::stopped);
}

TEST_F(MultiPartModelTest, PlaysInFullHoweverLateItsFileComes) {
    const Ptr<MultiPartModel> jump = create("jump");
    ResourceRecord& file = *jump->pose_animation->file;
    // The file is really there, but its record says it is still on the way, which lets the test
    // decide when it arrives.
    file.state = ResourceRecord::loading;
    multi_part_model_play_whole(jump, PlayMode::once, 1, 0);
    for (int second = 0; second < 10; ++second) {
        ++*frame_clock_seconds;
        // Has to be called while the file is missing: it holds the start back, so the ten seconds
        // do not use up a jump of two.
        multi_part_model_wait_for_file(jump);
        EXPECT_TRUE(multi_part_model_is_playing(jump));
    }
    file.state = ResourceRecord::loaded;
    EXPECT_EQ(multi_part_model_get_frame(jump), 0);
    *frame_clock_seconds += 1.5f;
    EXPECT_EQ(multi_part_model_get_frame(jump), 1.5);
    EXPECT_TRUE(multi_part_model_is_playing(jump));
    ++*frame_clock_seconds;
    // 2.5 seconds after the file came, at one frame a second, the last frame 2 is behind it and
    // the model has ended.
    EXPECT_FALSE(multi_part_model_is_playing(jump));
}

TEST_F(MultiPartModelTest, ExchangesItsTwoModels) {
    // With neither model set, the exchange must do nothing and record nothing as played.
    multi_part_def_swap_and_play(*def, PlayMode::once, 1, 2, 24, 0);
    EXPECT_FALSE(def->last_played);
    const Ptr<MultiPartModel> first = def->current = create("walk"), second = def->queued = create("run");
    multi_part_def_swap_and_play(*def, PlayMode::once, 1, 2, 24, 0);
    EXPECT_EQ(def->current, second);
    EXPECT_EQ(def->queued, first);
    EXPECT_EQ(def->last_played, second);
    EXPECT_EQ(multi_part_def_get_frame(*def), 1);
    multi_part_model_release(second);
    // Releasing a model also clears the definition's pointers to it, which would otherwise lead to
    // freed memory.
    EXPECT_FALSE(def->current || def->last_played);
}

TEST_F(MultiPartModelTest, FrozenObjectsHaveEmptySlots) {
    const Ptr<NamedObject> object = heap_new<NamedObject>();
    // The definition is copied into the object, and def then points at that copy, so create() adds
    // its model to the object's own list.
    object->models = *def;
    def = Ptr<MultiPartModelDef>::of(object->models);
    create("walk");
    for (const auto& [flags, is_loaded] : {std::pair(u8{0}, true), std::pair(u8{NamedObject::frozen}, false)}) {
        object->flags = flags;
        const Ptr<MultiPartModel> model = multi_part_model_create_for_object(object, GuestText("walk"));
        ASSERT_EQ(model->part_count, 1);
        // A frozen object gets the same slots as any other, but the part in them stays null.
        EXPECT_EQ(static_cast<bool>(model->parts->part), is_loaded);
    }
}

TEST_F(MultiPartModelTest, GivesItsMemoryBack) {
    // Empties what SetUp added, so that the count below holds the bare definition. The second
    // round shows that a released definition can be filled again.
    multi_part_def_release(*def);
    const u32 blocks = heap()->block_count;
    for (int round = 0; round < 2; ++round) {
        add("bear_body.skl", MultiPartEntry::skeleton);
        heap_free(def->entries[0].name);
        create("walk");
        // A suspended model has to be given back as completely as a loaded one.
        create("run", ModelLoading::suspended);
        multi_part_def_release(*def);
        EXPECT_EQ(heap()->block_count, blocks);
    }
}

}  // namespace
