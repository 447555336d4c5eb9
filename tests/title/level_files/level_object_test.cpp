// Objects of a level: built from definition files, with their parts, and switched, measured and released together.
#include "title/level_files/level_object_loader.h"

#include <bit>
#include <map>

#include "support/heap_test.h"
#include "title/effects/effect_names.h"
#include "title/effects/scenery/torch_flames.h"
#include "title/files/resource_cache.h"
#include "title/files/resource_loader.h"
#include "title/level_files/level_object_creators.h"
#include "title/level_files/object_type_file.h"
#include "title/level_files/placed_effects.h"
#include "title/levels/level_content.h"
#include "title/objects/named_object_parts.h"
#include "title/objects/named_object_properties.h"
#include "title/objects/named_object_switching.h"
#include "title/objects/named_object_trees.h"
#include "title/objects/named_objects.h"
#include "title/rooms/level_slots.h"
#include "title/rooms/room_table.h"
#include "title/scene/light_node.h"
#include "title/scene/scene_frame_placement.h"
#include "title/script/event_bindings.h"
#include "title/script/script_machine.h"
#include "title/sound/sound_emitter.h"
#include "title/system/game_state.h"
#include "title/system/name_string_pool.h"

using namespace title;

namespace {

// Builds trees of level objects from definitions made in memory and checks how they are named,
// placed, put to sleep, switched and released. define() enters a definition in this map under its
// file name, the resource cache fetches it through load_definition, and the level object loader
// passes it to the creator bound to its class number. The finished objects stand in the global
// table named_objects, which the tests read through table() and find(). A part's file has to be
// defined before the definition that contains it, because define() acquires its parts at once.
std::map<std::string, Ptr<ObjectTypeDef>> definitions;

// A name that is not in the map gets a null entry and returns null, which is how the tests present
// a missing file.
Ptr<void> load_definition(Ptr<char> name) {
    return definitions[name.get()];
}
GUEST_FUNCTION(sub_001EDA00, load_definition);

// Nothing is freed, so a definition stays in the map and can be loaded again after its release.
void release_definition(Ptr<char>, Ptr<void>) {}
GUEST_FUNCTION(sub_001EDA10, release_definition);

// Copies the characters without a terminator; the extra byte must already be zero when heap_new
// hands out the block.
Ptr<char> keep(std::string_view text) {
    const Ptr<char> copy = heap_new<char>(static_cast<u32>(text.size() + 1));
    text.copy(copy.get(), text.size());
    return copy;
}

// A property with up to three numbers. Single numbers and texts use x and leave the others at
// zero.
struct Property {
    Ptr<char> name;
    f32 x, y = 0, z = 0;
};

// One child of a definition. Its overrides apply to this child alone: in the first test "second"
// lies at 4, 5, 6 although leaf.typ says 1, 2, 3.
struct Part {
    const char *name, *file;
    std::vector<Property> overrides = {};
    const char* attach_point = "";
};

// These index the tables that bind_class fills. The case table has room for 11 entries, (0x28544 -
// 0x28518) / 4, before it would run into the creator bytes, so a new class number must stay below
// 11.
constexpr u8 plain = 1, discarded = 2, unknown = 3, light = 4, placed = 5;  // classes

/// A number that stands for a text where a property has one.
f32 text_value(Ptr<char> text) {
    // The address travels as the bit pattern of a float. A numeric conversion would change the
    // bits, and the reader would get another address.
    return std::bit_cast<f32>(text.address);
}

// A flip-book effect, without what it shows.
Ptr<EffectObject> create_sprites(Ptr<char> name) {
    // The frame has the size of TorchFlames because the sprite test reads element_count from it.
    return scene_frame_create(name, *orange_flames_node_type, sizeof(TorchFlames)).as<EffectObject>();
}
GUEST_FUNCTION(sub_001EDA40, create_sprites);

class LevelObjectTest : public HeapTest {
  protected:
    void SetUp() override {
        HeapTest::SetUp();
        start_resource_cache();
        node_type_start_module();
        *model_node_type = node_type_register({});
        *sound_emitter_node_type = node_type_register({});
        // From here on names that end in ".typ" are loaded through the map above.
        resource_type_register(GuestText("typ"), load_definition, release_definition);
        // The map is global and outlives a test, while its pointers belong to the heap of the test
        // that made them.
        definitions.clear();
        *level_names_pool = name_string_pool_create(2048);
        // A null creator makes the call lead to address zero. The test of damaged definitions
        // expects such an object to be left out.
        bind_class(unknown, nullptr);
        bind_class(plain, level_object_create_plain);
        bind_class(discarded, level_object_discard);
        bind_class(light, level_object_create_light);
        bind_class(placed, placed_effect_create);
        *room_count = 2;  // of which the game asks no more here than that they are several
        // Both places share one record, so the frame set through the first is also the second's.
        level_rooms[0] = level_rooms[1] = heap_new<RoomRecord>();
        level_rooms[0]->frame = scene_frame_create(GuestText("room"), *plain_node_type, sizeof(SceneFrame));
        // Holds back what the loader prints about the definitions that some tests damage on
        // purpose.
        testing::internal::CaptureStderr();
    }
    // Ends the capture begun in SetUp and drops the text. The two must stay paired, since
    // googletest allows one stderr capture at a time.
    void TearDown() override {
        testing::internal::GetCapturedStderr();
        HeapTest::TearDown();
    }

    /// Gives the image a piece of code that calls the creator, and the entries of its tables that lead there.
    static void bind_class(u8 class_number, AnyCallback creator) {
        constexpr Ptr<u32> cases{0x28518};
        constexpr Ptr<u8> creators{0x28544};
        // Eight bytes for each class leave room for the five-byte call: class 4 has its call at
        // 0x28720.
        const u32 place = 0x28700 + class_number * 8u;
        // An x86 near call counts its distance from the end of the instruction. For class 4 and a
        // creator at 0x30000 that is 0x30000 - 0x28725 = 0x78DB; a creator at a lower address
        // works through unsigned wraparound.
        const u32 distance = creator.address - (place + 5);
        *Ptr<u8>{place} = 0xE8;
        // The operand starts one byte after the opcode and is not aligned, hence the byte copy.
        std::memcpy(Ptr<u8>{place + 1}.get(), &distance, sizeof(distance));
        cases[class_number] = place;
        // Maps a class to the case of the same number, so no two classes share an entry.
        creators[class_number] = class_number;
    }

    // Fills either a definition's own properties or a child's overrides. The names are stored as
    // pointers, not copied, so they must live as long as the definition.
    static void set_properties(u32& count, Ptr<TypeProperty>& list, const std::vector<Property>& properties) {
        count = static_cast<u32>(properties.size());
        // The spare entry makes even an empty list ask for a block of more than zero bytes.
        list = heap_new<TypeProperty>(count + 1);
        for (u32 i = 0; i < count; ++i) {
            const Property& property = properties[i];
            list[i].name = property.name;
            list[i].flags = TypeProperty::own_value;
            list[i].type = TypeProperty::range;
            // Lays the three floats over the value's words, bits unchanged, so an address from
            // text_value survives.
            reinterpret_cast<Vec3&>(list[i].value) = {property.x, property.y, property.z};
        }
    }

    // Makes a definition and enters it under the file name, replacing an earlier one. The result
    // is returned so that a test can still add links and scripts or damage it.
    static Ptr<ObjectTypeDef> define(const char* file, u8 class_number, const std::vector<Part>& parts = {},
                                     std::vector<Property> properties = {}) {
        const auto definition = heap_new<ObjectTypeDef>();
        definitions[file] = definition;
        // Class and visibility follow the caller's own properties, which is why the list is taken
        // by value.
        properties.push_back({class_property, f32{class_number}});
        properties.push_back({shown_property, 1});
        set_properties(definition->property_count, definition->properties, properties);
        definition->child_count = static_cast<u32>(parts.size());
        definition->children = heap_new<TypeChild>(definition->child_count + 1);
        for (u32 i = 0; i < parts.size(); ++i) {
            TypeChild& child = definition->children[i];
            // Acquiring loads the part's file now. One that is not yet defined counts as missing,
            // even if a later define() supplies it.
            child.definition = resource_acquire(GuestText(parts[i].file));
            child.name = keep(parts[i].name);
            child.attach_point = keep(parts[i].attach_point);
            set_properties(child.override_count, child.overrides, parts[i].overrides);
        }
        return definition;
    }

    // Loads one tree. The given name becomes the root's and stands before those of its parts, as
    // in "hall.d.again".
    static void run(const char* name, const char* file) { level_object_loader_run(GuestText(name), GuestText(file)); }

    /// The names in the table. Each object knows its place there.
    static std::string table() {
        std::string names;
        for (u32 i = 0; i < *named_object_count; ++i) {
            // Checked at each listing, so a release that closes a gap without renumbering the
            // later objects shows up here.
            EXPECT_EQ(named_objects[i]->table_index, i);
            names += std::string(named_objects[i]->name.get()) + " ";
        }
        return names;
    }

    // Takes the whole name with its owners, such as "door.leaf", and gives null once the object is
    // gone.
    static Ptr<NamedObject> find(const char* name) { return named_object_find(GuestText(name)); }
};

TEST_F(LevelObjectTest, BuildsATreeOfParts) {
    define("leaf.typ", plain, {}, {{position_property, 1, 2, 3}});
    define("nothing.typ", discarded);
    define("door.typ", plain, {{"leaf", "leaf.typ"}, {"second", "leaf.typ", {{position_property, 4, 5, 6}}}});
    // "none" has the discarded class: it leaves no object behind, and the parts after it are still
    // built.
    define("hall.typ", plain, {{"door", "door.typ"}, {"none", "nothing.typ"}, {"lamp", "leaf.typ", {}, "frame"}});
    run("", "hall.typ");
    // An object is followed by all its parts before its next sibling comes.
    EXPECT_EQ(table(), " door door.leaf door.second lamp ");
    EXPECT_EQ(*root_object, named_objects[0]);
    EXPECT_EQ((*root_object)->node.next->owner, find("lamp")) << "the newest part comes first";

    const auto world = [](const char* name) { return scene_frame_world(find(name)->frame).translation(); };
    // The leaf keeps the 2 of its own file; "second" has the 5 of its override.
    EXPECT_EQ(world("door.leaf").y, 2);
    EXPECT_EQ(world("door.second").y, 5);
    EXPECT_EQ(find("door.leaf")->frame->parent_link()->frame, find("door")->frame);
    EXPECT_EQ(find("lamp")->shown, 1);
}

TEST_F(LevelObjectTest, EachRunEndsWithItsOwnObjects) {
    define("leaf.typ", plain);
    define("hall.typ", plain, {{"leaf", "leaf.typ"}});
    run("", "hall.typ");
    // Counted after the first run, so what that run loaded and still holds is part of the figure.
    const u32 blocks = heap()->block_count;
    // The second run starts at index 2 and ends at 4.
    const LevelSlot second{.first_object = *named_object_count};
    run("cellar", "hall.typ");
    EXPECT_EQ(table(), " leaf cellar cellar.leaf ");
    GuestLocal<LevelSlot> slot(second);
    slot->end_object = *named_object_count;
    // The slot was noted as 2 to 4 before this release shortens the table, so unloading has to
    // cope with a range that reaches past the objects still there.
    named_object_release(find("cellar"));  // a script was faster
    level_object_loader_unload(slot);
    EXPECT_EQ(table(), " leaf ");
    // The second run must leave nothing allocated, although one of its objects went early.
    EXPECT_EQ(heap()->block_count, blocks);
    EXPECT_EQ((*root_object)->node.next->owner, find("leaf"));
}

TEST_F(LevelObjectTest, ObjectsSleepAsTheirPropertySays) {
    // The mask limits the comparison to the two sleep flags; others may be set.
    constexpr u8 with_room = NamedObject::freezes_with_room | NamedObject::frozen;
    // Inputs and expected flags. A missing freeze property acts like 3 and sets both flags, 0 sets
    // neither and 1 only frozen. At level 2 an object with 0 is frozen all the same, and a single
    // room or a cutscene clears both.
    const struct {
        std::vector<Property> properties;
        s32 level;
        u32 cutscene, rooms;
        u8 flags;
    } cases[] = {
        {{}, 0, 0, 2, with_room},
        {{{freeze_property, 3}}, 0, 0, 2, with_room},
        {{{freeze_property, 0}}, 0, 0, 2, 0},
        {{{freeze_property, 1}}, 0, 0, 2, NamedObject::frozen},
        {{{freeze_property, 0}}, 2, 0, 2, NamedObject::frozen},  // its owner decides
        {{}, 0, 0, 1, 0},                                        // a level of one room never sleeps
        {{}, 2, 5, 2, 0},                                        // in a cutscene
    };
    // This object takes the place of the root. Without it the first case would be the root itself
    // and lie in no room.
    define("first.typ", plain);
    run("first", "first.typ");
    EXPECT_EQ((*root_object)->flags & with_room, 0) << "the first object lies in no room";
    const GuestLocal<TypeChild> part;
    for (const auto& [properties, level, cutscene, rooms, flags] : cases) {
        // Each round defines the file anew. The release at the end of the round matters, because a
        // file still held by the cache would keep the earlier properties.
        define("test.typ", plain, {}, properties);
        *room_count = rooms;
        *cutscene_level = cutscene;
        const auto file = resource_acquire(GuestText("test.typ"));
        const auto object = level_object_loader_load(nullptr, file, GuestText("test"), part, level);
        ASSERT_TRUE(object);
        EXPECT_EQ(object->flags & with_room, flags) << &properties - &cases[0].properties;
        resource_release(file);
    }
}

TEST_F(LevelObjectTest, DamagedDefinitionsAreLeftOut) {
    define("loop.typ", plain);
    // define() enters the new definition before it acquires the parts, so loop.typ finds itself
    // among its own children. Nothing in the data ends that chain; the loader has to.
    define("loop.typ", plain, {{"again", "loop.typ"}});
    // The file was loaded as it was at first: now it contains itself.
    *definitions["loop.typ"]->children[0].definition->data.as<ObjectTypeDef>() = *definitions["loop.typ"];
    // The entries stay in memory, but a count of zero hides them, the class among them.
    define("classless.typ", plain)->property_count = 0;
    define("unknown.typ", unknown);
    define("hall.typ", plain, {{"a", "missing.typ"}, {"b", "classless.typ"}, {"c", "unknown.typ"}, {"d", "loop.typ"}});
    run("hall", "hall.typ");
    // The exact depth does not matter, only that the loader stops by itself.
    EXPECT_LT(*named_object_count, 100);
    // The three bad parts are left out one by one, while their sibling "d" is still built.
    EXPECT_FALSE(find("hall.a") || find("hall.b") || find("hall.c"));
    EXPECT_TRUE(find("hall.d.again"));
    run("other", "nowhere.typ");
    // This name has no extension from which a loader could be chosen.
    run("other", "no type");
    EXPECT_FALSE(find("other"));
    // The property holds a number where a text is expected. The object is still built.
    define("numbered.typ", plain, {}, {{model_property, 1}});
    run("numbered", "numbered.typ");
    EXPECT_TRUE(find("numbered")) << "it has no model";
}

TEST_F(LevelObjectTest, LightsShineOnTheirOwner) {
    // The light's node type has to exist before the run creates a node of it.
    light_node_register();
    define("light.typ", light, {},
           {{light_kind_property, 2}, {colour_property, 255, 51, 0}, {light_strength_property, 0.5f}});
    define("hall.typ", plain, {{"light", "light.typ"}});
    run("hall", "hall.typ");
    const auto lamp = find("hall.light")->frame.as<LightNode>();
    EXPECT_EQ(lamp->params.kind, LightParams::point);
    // Colours are given from 0 to 255 and kept from 0 to 1: 51 / 255 = 0.2.
    EXPECT_FLOAT_EQ(lamp->params.colour.y, 0.2f);
    EXPECT_EQ(lamp->params.strength, 0.5f);
    // The light hangs in its owner's list of lights, so it is looked up on the hall's frame.
    const auto link = find("hall")->frame->links[SceneLink::to_light];
    ASSERT_TRUE(link);
    EXPECT_EQ(link->frame, lamp);
}

TEST_F(LevelObjectTest, SpritesOnOneFrameShareAnEffect) {
    *orange_flames_node_type = node_type_register({});
    // The list of effects holds the address of this local entry, so the entry must live until the
    // run is over.
    const GuestLocal<EffectNameEntry> entry;
    entry->name = sprite_class_name;
    entry->create = create_sprites;
    *first_effect_name = entry;

    // The class name is passed by address, through text_value, as the property holds a text.
    const Property kind{placed_class_property, text_value(sprite_class_name)}, place{point_position_property, 1, 2, 3};
    define("sprite.typ", placed, {}, {kind, place});
    define("single.typ", placed, {}, {kind, place, {own_effect_property, 1}});
    // "a" and "b" name the same class and point on one frame, so they share a container and get no
    // objects of their own. "c" asks for its own effect and stays in the table as "hall.c".
    define("hall.typ", plain, {{"a", "sprite.typ"}, {"b", "sprite.typ"}, {"c", "single.typ"}});
    *room_count = 1;
    run("hall", "hall.typ");
    EXPECT_EQ(table(), "hall hall.c ");
    u32 containers = 0, sprites = 0;
    for (auto link = find("hall")->frame->links[SceneLink::to_child]; link; link = link->next) {
        ++containers;
        sprites += link->frame.as<TorchFlames>()->element_count;
    }
    EXPECT_EQ(containers, 2) << "one of them belongs to the single sprite";
    EXPECT_EQ(sprites, 2);
}

TEST_F(LevelObjectTest, OwnersSwitchTheirParts) {
    define("leaf.typ", plain);
    define("door.typ", plain, {{"leaf", "leaf.typ"}, {"lock", "leaf.typ"}});
    run("door", "door.typ");
    const auto door = find("door"), leaf = find("door.leaf"), lock = find("door.lock");
    // Lists the hidden objects in a fixed order, so one string shows the state of all three.
    const auto hidden = [&] {
        return std::string(named_object_is_hidden(door) ? "door " : "") +
               (named_object_is_hidden(leaf) ? "leaf " : "") + (named_object_is_hidden(lock) ? "lock " : "");
    };
    // The lock goes off by itself before the door does, so switching the door on must bring back
    // the leaf but not the lock.
    named_object_switch_off(lock);
    EXPECT_EQ(hidden(), "lock ");
    named_object_switch_off(door);
    EXPECT_EQ(hidden(), "door leaf lock ");
    named_object_switch_on(leaf);
    EXPECT_EQ(hidden(), "door leaf lock ") << "its owner holds it off";
    named_object_switch_on(door);
    EXPECT_EQ(hidden(), "lock ");
    named_object_switch_on(lock);
    EXPECT_EQ(hidden(), "");
    // Hiding and showing works on the leaf alone; the door and the lock stay as they are.
    named_object_hide(leaf);
    EXPECT_EQ(hidden(), "leaf ");
    named_object_show(leaf);
    EXPECT_EQ(hidden(), "");
    // No object counts as hidden, so callers may pass null.
    EXPECT_TRUE(named_object_is_hidden(nullptr));
}

TEST_F(LevelObjectTest, NothingNamesAReleasedObject) {
    define("leaf.typ", plain);
    const auto type = define("door.typ", plain, {{"leaf", "leaf.typ"}});
    type->links = heap_new<TypeLink>(2);
    type->link_count = 2;
    // The first link aims at the leaf, the second names no target. Both call the script "open".
    type->links[0].target_name = keep("leaf");
    type->links[0].script_name = type->links[1].script_name = keep("open");
    type->scripts = heap_new<ScriptProgram>();
    type->scripts->name = keep("open");
    type->script_count = 1;
    run("first", "door.typ");
    run("second", "door.typ");
    *level_slot_count = 1;
    // The slot's range must be set before the bindings are built from it; it takes in both doors
    // and their leaves.
    level_slots[0].end_object = *named_object_count;
    event_bindings_build(level_slots);
    // Two doors with two links each.
    ASSERT_EQ(level_slots[0].binding_count, 4);
    const auto first = find("first"), leaf = find("first.leaf");
    event_post(0, leaf, 0);
    event_post(0, find("second"), 0);
    EXPECT_EQ(level_slots[0].pending_count, 2);
    // Releasing the leaf drops the event that waits for it and clears the target of the first
    // door's link, but the link itself stays.
    named_object_release(leaf);
    EXPECT_EQ(level_slots[0].pending_count, 1);
    EXPECT_FALSE(first->event_bindings->target);
    named_object_release(first);
    // The first door takes its two bindings along; the two of the second door remain.
    EXPECT_EQ(level_slots[0].binding_count, 2);
    EXPECT_FALSE(find("first") || find("first.leaf"));
    EXPECT_TRUE(find("second.leaf"));
}

}  // namespace
