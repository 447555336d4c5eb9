// The models of characters: which files they take, how long they are kept, and the idle animations near the hero.
#include "title/actors/character_model.h"

#include "support/posing_test.h"
#include "title/actors/action_record.h"
#include "title/actors/actor_record.h"
#include "title/actors/character_model_names.h"
#include "title/actors/character_model_pool.h"
#include "title/actors/hero_bearing.h"
#include "title/actors/standing_animation.h"
#include "title/files/file_path.h"
#include "title/files/file_stream.h"
#include "title/level_files/object_type_file.h"
#include "title/maths/random_numbers.h"
#include "title/models/multi_part_model.h"
#include "title/objects/named_objects.h"
#include "title/rooms/level_slots.h"
#include "title/scene/scene_frame.h"
#include "title/system/game_state.h"
#include "title/system/heap.h"
#include "title/system/name_string_pool.h"

using namespace title;

namespace {

// Fixed places of two texts in guest memory. The first names the property whose value is the
// address of the character's folder name.
constexpr Ptr<char> models_property{0x1FBED8}, no_name{0x1FA8DD};

// Gives a character a skeleton on disk, a folder name and an empty model pool. The tests write
// animation files as they need them, so which slots get a model depends on the files that exist
// when the pool or the variant code looks.
class CharacterModelTest : public PosingTest {
  protected:
    void SetUp() override {
        PosingTest::SetUp();
        *level_names_pool = name_string_pool_create(2048);
        std::filesystem::create_directories(folder + "/models/bear");
        write_skeleton("models/bear/bear.skl", {{"hip", "", identity}});

        character = make_character();
        character->class_number = ObjectClass::liftable;
        const auto models = Ptr<MultiPartModelDef>::of(character->models);
        // The same pooled text serves as the folder of the models and, by its address, as the
        // value of the models property, so both lead to one folder.
        const Ptr<char> name = models->folder = name_string_pool_add(*level_names_pool, GuestText("bear"));
        const GuestText path("models\\bear\\");
        // The entry below names its skeleton without a path, so the folder has to be set before it
        // is added.
        const FileFolder in_folder(path);
        multi_part_def_add_entry(models, GuestText("bear.skl"), no_name, MultiPartEntry::skeleton, ModelLoading::now);

        character->definition = heap_new<ObjectTypeDef>();
        // There is room for two properties: the models folder and one more that a test may add.
        character->definition->properties = heap_new<TypeProperty>(2);
        add_property(models_property, name.address);
        character_model_pool_create();
        action = heap_new<ActionRecord>();
    }

    // Both world matrices are filled, as the frame keeps two and a reader may take either.
    static Ptr<ActorRecord> make_character() {
        const auto made = heap_new<ActorRecord>();
        made->name = stand_suffix;
        made->frame = heap_new<SceneFrame>();
        made->frame->worlds[0] = made->frame->worlds[1] = identity;
        return made;
    }

    // Appends without a check of the space, so a test can call this once after SetUp.
    void add_property(Ptr<char> name, u32 value) {
        ObjectTypeDef& type = *character->definition;
        type.properties[type.property_count++] = {.name = name, .value = {{value}}};
    }

    // The file name is the folder name followed by the suffix: "var1" becomes bearvar1.anm.
    void write_model(const std::string& suffix) {
        write_animation("models/bear/bear" + suffix + ".anm", {{identity, identity}});
    }

    Ptr<ActorRecord> character;
    Ptr<ActionRecord> action;
};

// Only the walk animation is on disk, so the walk slot gets a model and the run slot stays empty.
// An empty slot does not keep the set from counting as loaded, but a character without a set is
// not loaded.
TEST_F(CharacterModelTest, AllActionsOfACharacterShareItsModels) {
    write_model(walk_suffix.get());
    // The rate is a property named after the suffix of the animation and that of the rate. Its
    // float is stored as raw bits, and 24.9 is cut to 24, not rounded. Without such a property, as
    // for run, the rate is 1.
    add_property(name_string_pool_add(*level_names_pool, GuestText(walk_suffix.get() + std::string(rate_suffix.get()))),
                 std::bit_cast<u32>(24.9f));
    EXPECT_FALSE(character_model_all_loaded(character, *action));
    character_model_pool_register(character, action);
    const Ptr<CharacterModelSet> set = action->models;
    ASSERT_TRUE(set);
    EXPECT_TRUE(set->slots[CharacterModel::walk].model);
    EXPECT_EQ(set->slots[CharacterModel::walk].rate, 24);
    EXPECT_FALSE(set->slots[CharacterModel::run].model);
    EXPECT_EQ(set->slots[CharacterModel::run].rate, 1);
    EXPECT_TRUE(character_model_all_loaded(character, *action));

    const GuestLocal<ActionRecord> other;
    character_model_pool_register(character, other.ptr());
    EXPECT_EQ(other->models, set);
    // Unlike an empty slot, a model without parts means that loading is not done. The slot is
    // emptied again before the set is released.
    set->slots[CharacterModel::run].model = heap_new<MultiPartModel>();  // it has no parts yet
    EXPECT_FALSE(character_model_all_loaded(character, *action));
    set->slots[CharacterModel::run].model = nullptr;

    const GuestLocal<LevelSlot> level;
    level->end_object = 10;
    // The end of the level is not included: with index 10 the character lies outside and keeps its
    // set, with index 9 it is inside and the set loses its owner. The order matters, since the
    // second round gives the set up.
    for (const auto& [index, owner] : {std::pair(u16{10}, character), std::pair(u16{9}, Ptr<ActorRecord>())}) {
        character->table_index = index;
        character_model_pool_release_level(level.ptr());
        EXPECT_EQ(set->owner, owner);
    }
    EXPECT_FALSE(character->models.models.first);
}

// All 100 sets are taken by other owners, so registering leaves the action without models, and the
// calls that follow must cope with a null set.
TEST_F(CharacterModelTest, OneCharacterTooManyHasNoModels) {
    const u32 blocks = heap()->block_count;
    for (int i = 0; i < 100; ++i) {
        // These addresses just have to be non-null and different from the character. No records
        // are made there.
        const Ptr<ActorRecord> other = character + 1 + i;
        (*character_model_sets)[i].owner = other;
    }
    character_model_pool_register(character, action);
    EXPECT_FALSE(action->models);
    EXPECT_FALSE(character_model_all_loaded(character, *action));
    standing_animation_start(character, action, 0);  // shows nothing
    character_model_pool_destroy();
    // One block fewer than before: the pool itself was a single block, and the failed registration
    // has left nothing behind on the heap.
    EXPECT_EQ(heap()->block_count, blocks - 1);
    // After the pool is gone, registering still has to come back without models.
    character_model_pool_register(character, action);
    EXPECT_FALSE(action->models);
}

TEST_F(CharacterModelTest, ChoosesAmongItsIdleAnimationsNearTheHero) {
    random_seed();
    *hero_actor = make_character();
    // Puts the hero at a distance z from the character, lets it choose and reports the name of the
    // attached variant, or "none".
    const auto approach = [&](f32 z) {
        for (Mat4& world : (*hero_actor)->frame->worlds) {
            world.translation() = {0, 0, z};
        }
        character_model_attach_variant(character, action);
        const Ptr<MultiPartModel> model = action->idle_model.model;
        return std::string(model ? model->name : "none");
    };
    EXPECT_EQ(approach(0), "none");
    write_model("var1");
    write_model("var3");
    // The files exist now, but the hero is too far away for a choice.
    EXPECT_EQ(approach(1e6f), "none");
    std::set<std::string> seen;
    // Were both variants equally likely, missing one of them in 50 draws would have a chance of
    // about 2 to the power of -49.
    for (int i = 0; i < 50; ++i) {
        seen.insert(approach(0));
    }
    EXPECT_EQ(seen, (std::set<std::string>{"var1", "var3"}));
    // Going away does not remove a variant. The last one chosen stays attached until the body is
    // released.
    EXPECT_EQ(approach(1e6f), action->idle_model.model->name);
    character_model_release_body(character, *action);
    EXPECT_FALSE(action->idle_model.model);
    EXPECT_FALSE(character->models.models.first);
}

}  // namespace
