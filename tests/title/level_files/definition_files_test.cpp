// Object type files and level object files: what they make, also when they are damaged.
#include "title/level_files/definition_grammars.h"

#include "support/disc_test.h"
#include "support/stand_in.h"
#include "title/effects/particles/emitter_objects.h"
#include "title/files/resource_loader.h"
#include "title/level_files/level_object_file.h"
#include "title/level_files/named_model.h"
#include "title/level_files/object_type_file.h"
#include "title/levels/level_content.h"
#include "title/models/animation/material_variant_track.h"
#include "title/models/animation/transform_track.h"
#include "title/models/animation/value_table.h"
#include "title/models/model_instance.h"
#include "title/models/multi_part_model.h"
#include "title/objects/named_object_properties.h"
#include "title/objects/named_objects.h"
#include "title/rooms/room_table.h"
#include "title/scene/portal_node.h"
#include "title/scene/scene_frame.h"
#include "title/script/event_types.h"
#include "title/script/script_machine.h"
#include "title/system/name_string_pool.h"
#include "title/system/text_compare.h"

using namespace title;

namespace {

// Writes small definition files to a test disc, loads them through the game's parsers and checks
// the objects that result. The fixture sets up what parsing relies on: the resource cache, the
// name pool, the event types, the script machine, both grammars and a store for six level objects.
// Type files become property, script, link, path, volume and child tables; level files become
// frames, rooms and animation players. Property values are kept as raw 32-bit words, which is why
// numbers among them are turned back into floats by their bits.
f32 as_number(u32 word) {
    return std::bit_cast<f32>(word);
}

class DefinitionFilesTest : public DiscTest {
  protected:
    void SetUp() override {
        DiscTest::SetUp();
        start_resource_cache();
        *level_names_pool = name_string_pool_create(64 << 10);
        // Without this, the first name read by a test could add a heap block and upset the
        // comparison of block counts before and after a load.
        name_string_pool_add(*level_names_pool, empty_text);  // all names have their memory now
        *event_type_count = 5;
        *event_types = heap_new<EventType>(*event_type_count);
        (*event_types)[4] = {.name = "hit", .slot_count = 2, .slot_kinds = {0, 1}};
        script_machine_create();
        object_type_grammar_create();
        level_object_grammar_create();
        level_object_store_create(6);
    }

    /// Lines as the parser wants them. Lines that begin with "+" open a section, which "-" ends.
    static std::string lines(const std::string& text) {
        std::string out;
        std::istringstream stream(text);
        for (std::string line; std::getline(stream, line);) {
            // For example, "+path" becomes the line "path" followed by "{", and "-" becomes "}".
            // An empty line passes through as it is, since reading index 0 of an empty string
            // gives the null character.
            out += line[0] == '+' ? line.substr(1) + "\r\n{\r\n" : line == "-" ? "}\r\n" : line + "\r\n";
        }
        return out;
    }

    Ptr<ObjectTypeDef> load_type(const std::string& text) {
        // The text sits inside one outer section that is closed here. A text can therefore end
        // that section with "-" and open another, but must leave its last section open.
        write("thing.lev", "thing\r\n{\r\n" + lines(text) + "}");
        return object_type_load(GuestText("thing.lev"));
    }
};

TEST_F(DefinitionFilesTest, ObjectTypesHoldWhatTheirFilesSay) {
    // The child below names this file as "lamp", without its ending. It has to exist before the
    // type is loaded, because the child's values are matched with the properties declared here.
    write("lamp.lev",
          lines("+thing\nvalues(2)\nproperty(glow, own, number, 1)\nproperty(size, shared, quad, 1, 2, 3)\n-"));
    const auto type = load_type(R"(values(3)
property(price, own, number, 2.5)
property(title, shared, text, {a, b})
property(range, none, point, 1, 2, 3.5)
scripts(1)
+script
scriptname(Open)
parameter(2, path)
parameter(1, number)
lines(2)
line(=, n, 3)
line(?, n, "<", 4)
-
links(1)
+event
linkname(Knock)
type(hit)
object(Door)
script(Open)
value(1, 7)
value(2, loud)
-
paths(1)
+path
pathname(Way)
points(2)
point(1, 2, 3)
point(4, 5, 6)
closed()
-
count(1)
+shape
shapename(Box)
type(3)
at(1, 2, 3)
size(4, 5, 6)
rotation(0, 0, 0)
-
objects(1)
+object
childname(Lamp)
childfile(lamp)
hangson(hook.part)
values(2)
property(SIZE, 4, 5, 6, 7)
property(unknown, 1)
-)");
    ASSERT_TRUE(type);
    ASSERT_EQ(type->property_count, 3u);
    EXPECT_EQ(as_number(type->properties[0].value.words[0]), 2.5f);
    EXPECT_EQ(type->properties[0].flags, TypeProperty::own_value);
    // Braces hold the text together, so the comma inside does not split it into two arguments.
    EXPECT_STREQ(Ptr<char>{type->properties[1].value.words[0]}.get(), "a, b");
    // The first two numbers of a point are stored as integers and the third as a float.
    EXPECT_EQ(type->properties[2].value.words[1], 2u);
    EXPECT_EQ(as_number(type->properties[2].value.words[2]), 3.5f);

    ASSERT_EQ(type->script_count, 1u);
    const ScriptProgram& script = type->scripts[0];
    EXPECT_STREQ(script.name.get(), "Open");
    EXPECT_EQ(script.parameter_count, 2);
    // Parameters are numbered from 1 in the file and may come in any order: number 2 lands at
    // index 1.
    EXPECT_EQ(script.parameter_types[1], ScriptValueType::path);
    ASSERT_EQ(script.instruction_count, 2);
    // The instructions share one operand array. The first takes n and 3, so the second starts at
    // index 2 with n, < and 4.
    EXPECT_EQ(script.operand_count, 5u);
    EXPECT_EQ(script.instructions[1].operands, script.operands + 2);
    EXPECT_STREQ(script.operands[4].get(), "4");

    ASSERT_EQ(type->link_count, 1u);
    // The name "hit" was resolved to its index in the event type table.
    EXPECT_EQ(type->links[0].event_type, 4);
    EXPECT_STREQ(type->links[0].target_name.get(), "Door");
    EXPECT_STREQ(type->links[0].script_name.get(), "Open");
    // The slot kinds of that event type decide how a value is stored: the first as a number, the
    // second as the address of a text.
    EXPECT_EQ(as_number(type->links[0].first_parameter.words[0]), 7);
    EXPECT_STREQ(Ptr<char>{type->links[0].second_parameter.words[0]}.get(), "loud");

    ASSERT_EQ(type->path_count, 1u);
    EXPECT_EQ(type->paths[0].path.point_count, 2u);
    EXPECT_EQ(type->paths[0].path.points[1].z, 6);
    EXPECT_TRUE(type->paths[0].path.is_closed);

    ASSERT_EQ(type->volume_count, 1u);
    EXPECT_EQ(type->volumes[0].shape, VolumeDef::box);
    // The file's size is taken as half extents without halving, and a rotation of zeros gives the
    // plain unit axes.
    EXPECT_EQ(type->volumes[0].half_extents.y, 5);
    EXPECT_EQ(type->volumes[0].axes[1].y, 1);

    ASSERT_EQ(type->child_count, 1u);
    const TypeChild& child = type->children[0];
    // What follows the dot in "hook.part" is cut off.
    EXPECT_STREQ(child.attach_point.get(), "hook");
    ASSERT_EQ(child.override_count, 1u) << "its type has no other value of that name";
    // The override takes its kind from the lamp's own property, found although the file writes
    // SIZE in capitals.
    EXPECT_EQ(child.overrides[0].type, TypeProperty::four_numbers);
    EXPECT_EQ(as_number(child.overrides[0].value.words[3]), 7);
}

TEST_F(DefinitionFilesTest, DamagedFilesLoseOnlyWhatIsWrong) {
    const std::string three = "property(a, own, number, 1)\nproperty(b, own, number, 1)\nproperty(c, own, number, 1)\n";
    const std::string script = "scripts(1)\n+script\nlines(1)\n", child = "+object\nchildname(x)\nvalues(1)\n-\n";
    // The announced count sets the room for entries: values(2) keeps two of three properties, and
    // without an announcement none is kept. A count of -1 or a billion gives no room, but a later
    // valid one still works after -1. Once a count is accepted, a later one does not enlarge it: 1
    // followed by 3 keeps one property.
    const struct {
        std::string text;
        u32 properties, instructions, children;
    } cases[] = {
        {"values(2)\n" + three, 2, 0, 0},
        {three, 0, 0, 0},
        {"values(-1)\n" + three + "values(3)\n" + three, 3, 0, 0},
        {"values(1000000000)\n" + three, 0, 0, 0},
        {"values(1)\n" + three + "values(3)\n" + three, 1, 0, 0},
        {"values(3)\nproperty()\nproperty(a, own, number)\nproperty(a, own, quad, 1, 2)\n" + three, 3, 0, 0},
        {script + "line(=, n, 1)\nline(=, n, 2)\n-\n+script\nline(=, n, 1)\n-", 0, 2, 0},
        {script + "line()\nline(nonsense, 1)\nline(=, n, 2)\nparameter(0, number)\nparameter(9, number)\n-", 0, 1, 0},
        {"objects(2)\n" + child + child + child + child, 0, 0, 2},
        {"links(1)\n+event\nvalue(3, 1)\nvalue(-1, 1)\n-\n+event\ntype(x)\n-\n" + child, 0, 0, 0},
        {"values(1)\n" + three + "-\n+thing\nvalues(2)\n" + three, 2, 0, 0},  // of two, the last one counts
        {"values(1)\n" + three + "-\n+level\n+level\nname(a)\n-", 1, 0, 0},
        {"paths(1)\n+path\npoint(1, 2, 3)\npoints(1)\npoint(1, 2)\npoint(1, 2, 3)\npoint(1, 2, 3)\n-", 0, 0, 0},
    };
    for (const auto& [text, properties, instructions, children] : cases) {
        // Taken before the load, so that the check after the release also catches memory kept for
        // entries that were dropped.
        const u32 blocks_before = heap()->block_count;
        const auto type = load_type(text);
        ASSERT_TRUE(type) << text;
        EXPECT_EQ(type->property_count, properties) << text;
        // A type without scripts or paths may have no table at all, so the pointer is tested
        // before the first entry is read.
        EXPECT_EQ(type->scripts ? type->scripts[0].instruction_count : 0, instructions) << text;
        EXPECT_EQ(type->child_count, children) << text;
        EXPECT_LE(type->link_count, 1u) << text;
        EXPECT_LE(type->paths ? type->paths[0].path.point_count : 0, 1u) << text;
        object_type_release(nullptr, type);
        EXPECT_EQ(heap()->block_count, blocks_before) << text;
    }
    EXPECT_FALSE(object_type_load(GuestText("missing.lev")));
}

TEST_F(DefinitionFilesTest, NamesMayBeMissing) {
    const auto object = heap_new<NamedObject>();
    // The child, the link and the script are all left without names. Looking up the link's script
    // then compares two empty names and must find the unnamed script instead of failing.
    object->definition = load_type("objects(1)\n+object\n-\nlinks(1)\n+event\n-\nscripts(1)\n+script\n-");
    EXPECT_STREQ(object->definition->children[0].name.get(), "");
    EXPECT_EQ(named_object_find_script(object, object->definition->links[0].script_name), object->definition->scripts);

    node_type_start_module();
    // The inner section is an object without name, place or model, and a frame must still come out
    // of it.
    write("thing.lob", lines("+level\n+level\n-\n-"));
    const GuestLocal<NamedModelDescriptor> model;
    named_model_create(GuestText("thing.lob"), model);
    EXPECT_TRUE(model->frame);
}

// A four by four matrix, row by row: the first three rows leave the axes alone, and the last one
// moves the object by 5 along x.
const std::string place = "place(1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, 5, 0, 0, 1)\n";

TEST_F(DefinitionFilesTest, LevelsAreBuiltFromTheirFiles) {
    // Frames, portals and models are nodes of registered types, so registration comes before the
    // file is read.
    node_type_start_module();
    portal_node_register();
    *model_node_type = node_type_register({.is_used = 1});
    const std::string parent = "parent(hall)\n";
    std::string text = "+level\n";
    for (const std::string room : {"hall", "tower", "cellar"}) {
        text += "+level\nname(" + room + ")\n" + place + "model(#" + room + ".mod)\n-\n";
    }
    text += "+level\nname(lamp)\n" + parent + "pivot(1, 2, 3)\ninvisible()\nsize(1, 2, 3, 4, 5, 6, 7)\n-\n";
    // A door's name holds the two rooms it joins, with a hyphen between them. The last one leads
    // to a room that does not exist and must not get in the way. These polygons also list four
    // vertices where three corners are announced.
    for (const std::string door : {"hall-tower", "tower-cellar", "cellar-nowhere"}) {
        text += "+polygon\nname(" + door + ")\n" + place +
                "corners(3)\nvertex(0, 0, 0)\nvertex(1, 0, 0)\nvertex(1, 1, 0)\nvertex(0, 1, 0)\n-\n";
    }
    write("house.lob", lines(text + "-"));

    const GuestLocal<NamedModelDescriptor> model;
    named_model_create(GuestText("house.lob"), model);
    ASSERT_TRUE(model->frame);
    // Three rooms and the lamp; the polygons take no place in the store.
    EXPECT_EQ(*level_object_def_count, 4u);
    const LevelObjectDef& lamp = (*level_object_defs)[3];
    EXPECT_EQ(lamp.parent, 0);
    EXPECT_EQ(lamp.pivot.z, 3);
    EXPECT_EQ(lamp.bounds[6], 7);
    EXPECT_TRUE(lamp.frame->is(SceneFrame::hidden));
    // The lamp names its parent in text, which becomes index 0 in the table and a link between the
    // two frames.
    EXPECT_EQ(lamp.frame->parent_link()->frame, (*level_object_defs)[0].frame);
    // The leading # of the model's name is not kept.
    EXPECT_STREQ((*level_object_defs)[0].model_name.get(), "hall.mod");

    room_table_create();
    room_table_build(model->frame);
    EXPECT_EQ(*room_count, 3u);
    const Ptr<RoomRecord> hall = room_find_by_name(GuestText("hall"));
    ASSERT_TRUE(hall);
    // Hall itself is among the three. Tower is one door away and cellar two, through tower, which
    // gives the depth of 2.
    EXPECT_EQ(hall->neighbour_count, 3u);
    EXPECT_EQ(hall->neighbours[2].depth, 2u);

    // The store has room for two more.
    named_model_create(GuestText("house.lob"), model);
    // The file needs four places and two are left, so the count stops at 6 instead of running past
    // the store.
    EXPECT_EQ(*level_object_def_count, 6u);
}

TEST_F(DefinitionFilesTest, ModelsPlayWhatLiesBesideTheirFile) {
    node_type_start_module();
    *model_node_type = node_type_register({.is_used = 1});
    transform_track_register();
    value_table_register();
    material_variant_track_register();
    write("chest.lob", lines("+level\n+level\nname(chest)\n-\n"
                             "+level\nname(chest lid)\nparent(chest)\nmodel(#lid.mod)\nvariants(0, 2, 1)\n-\n-"));
    // Both files carry the object's name and differ in their ending. Being empty, they show that a
    // player is made because the file exists, whatever it holds.
    write("chest lid.trk", "");
    write("chest lid.mor", "");
    const GuestLocal<MultiPartModelDef> models;
    const GuestLocal<NamedModelDescriptor> model({.models = models});
    named_model_create(GuestText("chest.lob"), model);
    ASSERT_EQ(*level_object_def_count, 2u);
    const Ptr<ModelInstance> lid = (*level_object_defs)[1].frame;
    ASSERT_EQ(models->entry_count, 2u);
    EXPECT_STREQ(models->entries[0].name.get(), " lid") << "behind the name that all its files begin with";
    // Each player is attached where it takes effect: the transform track on the link to the
    // parent, the value table as the source of the morph weights.
    EXPECT_EQ(lid->parent_link()->hook, models->entries[0].player);
    EXPECT_EQ(lid->morph_weights, models->entries[1].player);
    ASSERT_EQ(model->part_count, 1u);
    // The variants line makes a part of the model, which takes over the drawing of the lid.
    EXPECT_EQ(lid->draw_handler, model->parts[0]);
    EXPECT_EQ(model->parts[0].as<MaterialVariantTrack>()->variants[1], 2);
}

TEST_F(DefinitionFilesTest, NothingContainsItselfOrHangsOnItself) {
    node_type_start_module();
    std::string text;
    // Hall and loft name each other as parent. Hall ends up without a parent and loft under hall,
    // which breaks the circle, while lamp shows that an ordinary parent still works.
    for (const std::string names :
         {"name(hall)\nparent(loft)", "name(loft)\nparent(hall)", "name(lamp)\nparent(hall)"}) {
        text += "+level\n" + names + "\n-\n";
    }
    write("house.lob", lines("+level\n" + text + "-"));
    const GuestLocal<NamedModelDescriptor> model;
    named_model_create(GuestText("house.lob"), model);
    const auto objects = items(*level_object_defs, *level_object_def_count);
    ASSERT_EQ(objects.size(), 3u);
    EXPECT_EQ(objects[0].parent, -1);
    EXPECT_EQ(objects[1].parent, 0);
    EXPECT_EQ(objects[2].parent, 0);

    const std::string size = "values(1)\nproperty(size, own, number, 1)\nobjects(2)\n";
    const auto child = [](const std::string& type) {
        return "+object\nchildname(x)\nchildfile(" + type + ")\nvalues(1)\nproperty(size, 2)\n-\n";
    };
    // Box contains itself directly and once more by way of lid. Its own entry is dropped, so lid
    // is its one child, and lid in turn has lost its box.
    write("box.lev", lines("+thing\n" + size + child("box") + child("lid") + "-"));
    write("lid.lev", lines("+thing\n" + size + child("box") + "-"));
    // The type is acquired through the cache here, so that box is already known there when its
    // children ask for it.
    const Ptr<ResourceRecord> box = resource_acquire(GuestText("box.lev"));
    const ResourceUse<ObjectTypeDef> type(box, true);
    ASSERT_TRUE(type);
    ASSERT_EQ(type->child_count, 1u);
    EXPECT_EQ(type->children[0].definition->data.as<ObjectTypeDef>()->child_count, 0u);
}

TEST_F(DefinitionFilesTest, PolygonsWithTooFewCornersHaveNoPlane) {
    const GuestLocal<LevelObjectPart> part;
    const auto call = [&](const char* keyword, std::vector<const char*> texts) {
        const GuestLocal<Ptr<char>[5]> arguments;
        // The arguments hold bare addresses, so the texts must live until the handler returns.
        // Each is allocated on its own and stays in place when the vector grows.
        std::vector<std::unique_ptr<GuestText>> kept;
        for (const char* text : texts) {
            kept.push_back(std::make_unique<GuestText>(text));
            (*arguments)[kept.size() - 1] = *kept.back();
        }
        // Finds the handler by section and keyword and calls it directly, so a part can be
        // examined between two steps without a file.
        const auto section = grammar_section_find(*level_object_section, GuestText("polygon"));
        grammar_keyword_find(section, GuestText(keyword))
            ->handler.as<void(Ptr<void>, GrammarArguments)>()(part.ptr(), arguments.ptr().as<Ptr<char>>());
    };
    call("corners", {"-4"});
    call("vertex", {"1", "0", "0"});
    // With just two numbers this vertex is dropped, which leaves two points, too few for a plane.
    // The normal must then be zero.
    call("vertex", {"0", "1"});
    call("vertex", {"0", "1", "0"});
    level_object_close_part(part);
    EXPECT_EQ(part->point_count, 2u);
    EXPECT_EQ(length(part->normal), 0);
    call("vertex", {"0", "0", "0"});
    // The part takes three points despite the count of -4, so this fourth vertex is ignored. The
    // corners (1, 0, 0), (0, 1, 0) and (0, 0, 0) run counterclockwise, which gives a normal of 1
    // along z.
    call("vertex", {"0", "0", "0"});
    level_object_close_part(part);
    EXPECT_EQ(part->point_count, 3u);
    EXPECT_EQ(part->normal.z, 1);
}

}  // namespace
