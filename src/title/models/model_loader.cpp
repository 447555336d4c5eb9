// Makes models of definitions, which are read from text or lie ready in compiled files.
#include "title/models/model_loader.h"

#include <algorithm>
#include <cstdio>
#include <cstring>
#include <string>
#include <vector>

#include "title/collision/collision_tree.h"
#include "title/collision/collision_tree_file.h"
#include "title/drawing/stage_list.h"
#include "title/files/data_file_buffer.h"
#include "title/files/file_path.h"
#include "title/files/resource_loader.h"
#include "title/models/model_collision_mesh.h"
#include "title/models/model_definition.h"
#include "title/models/model_mesh_build.h"
#include "title/models/model_system.h"
#include "title/system/heap.h"
#include "title/system/text_compare.h"

namespace title {

namespace {

// Turns the name of a model file into a ModelResource. The compiled file is tried first, and its
// records are taken one after another in the order they were stored: definition, parts with their
// layers and texture names, collision tree, meshes. Failing that, the text definition is read,
// mended, measured and built into meshes and a collision tree. Both ways make the model and its
// parts with the same helpers and bind textures from the definition, which must therefore live
// until that is done. The release function also takes apart models that were left half made.
constexpr Ptr<const char> compiled_ending{0x20F4D8};
// Characters cut off the end of the name before the compiled ending is added.
constexpr u32 extension_size = 3;
constexpr u32 longest_name = 254;

/// Makes the model of a definition, still without its parts and its collision tree.
Ptr<ModelResource> create_model(const ModelDef& definition) {
    // Fields not set here, such as part_count and collision_blocks, have to be zero from the
    // start, because the release function reads them even if loading stops early.
    const Ptr<ModelResource> model = heap_new<ModelResource>();
    if (model) {
        model->flags = definition.flags;
        model->centre = definition.centre;
        model->radius = definition.radius;
        model->half_extents = definition.half_extents;
    }
    return model;
}

/// Makes the model's parts, still without their meshes and textures; false when there is no memory.
bool create_parts(ModelResource& model, const ModelDef& definition) {
    const std::span<PartDef> parts = definition.all_parts();
    model.parts = heap_new<ModelPart>(static_cast<u32>(parts.size()));
    if (!model.parts) {
        return false;
    }
    // Set after the array is known to exist, so that releasing the model does not walk through a
    // null array.
    model.part_count = static_cast<u16>(parts.size());
    model.opaque_count = definition.opaque_count;
    for (u32 i = 0; i < parts.size(); ++i) {
        ModelPart& part = model.parts[i];
        std::ranges::copy(parts[i].scroll_speeds, part.scroll_speeds);
        part.stages = model_loader_create_stages(parts[i]);
        if (!part.stages) {
            // The stages made so far stay in the model; the caller frees them by releasing it.
            return false;
        }
    }
    return true;
}

void bind_all_textures(const ModelResource& model, const ModelDef& definition) {
    for (u32 i = 0; i < model.part_count; ++i) {
        model_loader_bind_textures(definition.parts + i, model.parts + i);
    }
}

/// Makes the parts with their textures and meshes; false when there is no memory.
bool build_parts(ModelResource& model, const ModelDef& definition) {
    if (!create_parts(model, definition)) {
        return false;
    }
    bind_all_textures(model, definition);
    for (u32 i = 0; i < model.part_count; ++i) {
        // model_mesh_build is given just the definition's part, so the stages must be hung on its
        // mesh beforehand.
        definition.parts[i].mesh->stages = model.parts[i].stages;
        model.parts[i].mesh = model_mesh_build(definition.parts + i);
    }
    return true;
}

Ptr<ModelResource> load_definition(Ptr<char> name) {
    const Ptr<ModelDef> definition = model_definition_read(name);
    if (!definition) {
        return nullptr;
    }
    // Done first, so that the bounds, the collision tree and the model's parts all come from the
    // same list.
    model_definition_remove_empty_parts(*definition);
    for (const PartDef& part : definition->all_parts()) {
        model_mesh_mend_corners(*part.mesh);
    }
    // Must come before create_model, which copies the centre, radius and half extents.
    model_collision_mesh_measure_bounds(definition);
    const Ptr<CollisionTree> collision = model_collision_mesh_build(definition);
    Ptr<ModelResource> model = create_model(*definition);
    if (!model) {
        // No model has taken over the tree yet, so it has to be released by itself.
        collision_tree_release(collision);
    } else {
        model->collision = collision;
        // A model that is not drawn keeps its collision tree but gets no parts. From here on the
        // model owns the tree, so releasing the model is enough on failure.
        if (!(definition->flags & ModelDef::no_drawing) && !build_parts(*model, *definition)) {
            model_loader_release(nullptr, model);
            model = nullptr;
        }
    }
    model_definition_release(definition);
    return model;
}

bool is_text(const char* text, u32 size) {
    // A zero byte within the size keeps later string reads inside the item: of four bytes, "abc"
    // with its end passes and "abcd" does not.
    return std::memchr(text, '\0', size) != nullptr;
}

/// Takes a part's layers and the names of their textures; false when they are damaged.
bool take_layers(DataItemReader& items, PartDef& part) {
    part.layers = items.take().records<MaterialLayer>(part.layer_count);
    if (part.layer_count > PartDef::layer_limit || (part.layer_count && !part.layers)) {
        return false;
    }
    for (u32 i = 0; i < part.layer_count; ++i) {
        // An item is taken for every name slot, even an unused one, or the items after it would be
        // read out of step. A null item leaves the slot without a texture.
        for (Ptr<char>& name : part.layers[i].texture_names) {
            const DataItem text = items.take();
            name = text.data.as<char>();
            if (name && !is_text(name.get(), text.size)) {
                return false;
            }
        }
    }
    return true;
}

/// Takes the records of a definition; null when they do not fit together.
Ptr<ModelDef> take_definition(DataItemReader& items) {
    const Ptr<ModelDef> definition = [&] {
        // Covers the definition's own record alone; it ends with the lambda, before the parts are
        // taken.
        const TemporaryMemory temporary;
        return items.take().records<ModelDef>();
    }();
    if (!definition || definition->part_count > ModelDef::part_limit) {
        return nullptr;
    }
    // Keeps the opaque parts within the list: 9 opaque parts out of 5 become 5.
    definition->opaque_count = static_cast<u16>(std::min<u32>(definition->opaque_count, definition->part_count));
    definition->parts = items.take().records<PartDef>(definition->part_count);
    if (definition->part_count && !definition->parts) {
        return nullptr;
    }
    for (PartDef& part : definition->all_parts()) {
        // The name arrives by reference as an array, so sizeof gives its full length.
        // find_transform later compares these names as text and needs their end.
        const auto is_name = [](const auto& name) { return is_text(name, sizeof(name)); };
        if (!std::ranges::all_of(part.stage_names, is_name) || !take_layers(items, part)) {
            return nullptr;
        }
    }
    return definition;
}

/// Takes the model's collision tree and leaves it the blocks in which the tree lies. A damaged one is left out.
void take_collision(DataItemReader& items, ModelResource& model) {
    // Marks where the tree's blocks begin in the reader's list, so that they can be told apart
    // from those of the definition.
    const std::size_t first = items.next_block();
    const Ptr<CollisionTree> tree = collision_tree_take(items);
    const std::span tree_blocks = std::span(items.blocks).subspan(first);
    const u32 count = static_cast<u32>(tree_blocks.size());
    // One pointer more than there are blocks: the last stays null and ends the list for
    // release_collision. With 5 blocks before the tree and 7 after it, 2 are kept in a list of 3.
    const Ptr<Ptr<void>> blocks = tree ? heap_new<Ptr<void>>(count + 1) : nullptr;
    if (blocks) {
        std::ranges::copy(tree_blocks, blocks.get());
        // Takes the tree's blocks away from the reader, as load_compiled frees whatever is still
        // listed there. If the tree or the list could not be made, they stay listed and are freed
        // with the rest.
        items.blocks.resize(first);
        model.collision = tree;
        model.collision_blocks = blocks;
    }
}

/// Makes the model, still without its textures, of what follows the definition; null when the file has no end.
Ptr<ModelResource> take_model(DataItemReader& items, const ModelDef& definition) {
    const Ptr<ModelResource> model = create_model(definition);
    if (!model) {
        return nullptr;
    }
    // The tree lies ahead of the meshes in the file, so it has to be taken before them.
    if (definition.has_collision) {
        take_collision(items, *model);
    }
    const bool has_parts = create_parts(*model, definition);
    for (u32 i = 0; has_parts && i < model->part_count; ++i) {
        // Needs the part's stages, which create_parts has made by now.
        model->parts[i].mesh = model_mesh_take(items, model->parts[i].stages);
    }
    // Checked once after all meshes, so a file that ends too early gives up the whole model.
    if (!has_parts || items.is_lost) {
        model_loader_release(nullptr, model);
        return nullptr;
    }
    return model;
}

Ptr<ModelResource> load_compiled(Ptr<char> name) {
    const std::string_view text = name.get();
    // The name "chair.txt" becomes "chair." followed by the compiled ending.
    const GuestText file_name(std::string(text.substr(0, text.size() - extension_size)) + compiled_ending.get());
    if (!file_path_exists(file_name)) {
        return nullptr;
    }
    heap_temporary_begin();
    DataItemReader items{data_file_buffer_open(file_name), {}};
    heap_temporary_end();
    const Ptr<ModelDef> definition = items.buffer ? take_definition(items) : nullptr;
    const Ptr<ModelResource> model = definition ? take_model(items, *definition) : nullptr;
    data_file_buffer_close(items.buffer);
    if (model) {
        // Reads layers and texture names from the definition, so it must run before the blocks are
        // freed below.
        bind_all_textures(*model, *definition);
    } else {
        std::fprintf(stderr, "[MODEL] %s is damaged\n", static_cast<Ptr<char>>(file_name).get());
    }
    std::ranges::for_each(items.blocks, heap_free);
    return model;
}

void release_collision(const ModelResource& model) {
    // The tree goes before the blocks it lies in.
    collision_tree_release(model.collision);
    {
        // Applies to the tree's blocks. The list of them was allocated outside such a scope and is
        // freed after this one has ended.
        const CollisionMemoryScope memory;
        for (Ptr<Ptr<void>> block = model.collision_blocks; block && *block; ++block) {
            heap_free(*block);
        }
    }
    heap_free(model.collision_blocks);
}

/// The transform of a texture stage with that name; null for a texture that lies on the part as it is.
Ptr<TexCoordLayer> find_transform(const PartDef& part, u32 stage) {
    const Ptr<const char> name = Ptr<const char>::of(part.stage_names[stage][0]);
    const auto is = [&](Ptr<const char> other) { return text_equals(name, other); };
    if (is(mirroring_stage)) {
        return *mirroring_transform;
    }
    if (is(projected_stage)) {
        return *projected_transform;
    }
    if (is(ramp_stage)) {
        return *ramp_transform;
    }
    const Vec2& speed = part.scroll_speeds[stage];
    // A scrolling stage with both speeds 0 stands still and gets no transform; speeds of 0 and 0.5
    // get the one that belongs to this stage number.
    const bool scrolls = is(scrolling_stage) && (speed.x != 0 || speed.y != 0);
    return scrolls ? scrolling_transforms[stage] : nullptr;
}

}  // namespace

GUEST_FUNCTION(sub_0016D460, model_loader_load);
Ptr<ModelResource> model_loader_load(Ptr<char> name) {
    const std::size_t length = std::strlen(name.get());
    Ptr<ModelResource> model;
    // The lower limit also keeps load_compiled from subtracting the extension from a shorter name,
    // which would wrap around. Names of 2 or 255 characters give null.
    if (length >= extension_size && length <= longest_name) {
        model = load_compiled(name);
        if (!model) {
            // Reached both when there is no compiled file and when it turned out to be damaged.
            model = load_definition(name);
        }
    }
    return model;
}

GUEST_FUNCTION(sub_0016DCB0, model_loader_release);
// Accepts null and models whose loading stopped halfway: parts without a mesh or materials are
// passed over. The name plays no part.
void model_loader_release(Ptr<char>, Ptr<ModelResource> model) {
    if (!model) {
        return;
    }
    for (u32 i = 0; i < model->part_count; ++i) {
        const ModelPart& part = model->parts[i];
        if (part.mesh) {
            model_mesh_release(part.mesh);
        }
        heap_free(part.stages);
        for (u32 layer = 0; layer < part.material_count; ++layer) {
            // Gives back the references that model_loader_bind_textures took, while the materials
            // that hold them still exist.
            std::ranges::for_each(part.materials[layer].textures, resource_release);
        }
        heap_free(part.materials);
    }
    heap_free(model->parts);
    release_collision(*model);
    heap_free(model);
}

GUEST_FUNCTION(sub_0016CBA0, model_loader_create_stages);
Ptr<StageList> model_loader_create_stages(PartDef& part) {
    const Ptr<StageList> stages = stage_list_create(part.format);
    // When the list could not be made, the loop is skipped and null is returned, which
    // create_parts treats as failure.
    for (u32 i = 0; stages && i < StageList::stage_limit; ++i) {
        if (const Ptr<TexCoordLayer> transform = find_transform(part, i)) {
            stage_list_set_stage(stages, i, transform);
        }
    }
    return stages;
}

GUEST_FUNCTION(sub_0016CC60, model_loader_bind_textures);
void model_loader_bind_textures(Ptr<PartDef> definition, Ptr<ModelPart> part) {
    part->materials = definition->layer_count ? heap_new<ModelMaterial>(definition->layer_count) : nullptr;
    // Falls to 0 when the materials could not be allocated, so neither the loop below nor the
    // release touches them. The part then goes on without materials, and loading does not fail.
    part->material_count = part->materials ? definition->layer_count : 0;

    // Has to stay in scope while the textures are acquired, as their names are given relative to
    // this folder.
    const FileFolder folder(Text{0x20F4C4, "textures\\"});
    for (u32 i = 0; i < part->material_count; ++i) {
        const MaterialLayer& layer = definition->layers[i];
        part->materials[i].block = layer.block;
        for (u32 texture = 0; texture < MaterialLayer::texture_limit; ++texture) {
            if (layer.texture_names[texture]) {
                part->materials[i].textures[texture] = resource_acquire(layer.texture_names[texture]);
            }
        }
    }
}

}  // namespace title
