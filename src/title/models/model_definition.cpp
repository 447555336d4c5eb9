// Makes the records of a model definition, and frees them. Files may announce fewer parts than they have, or more
// than fit: what has no place is left out and logged.
#include "title/models/model_definition.h"

#include <algorithm>
#include <cstdio>
#include <cstring>
#include <functional>

#include "title/files/grammar_parser.h"
#include "title/models/model_system.h"
#include "title/system/heap.h"

namespace title {

namespace {

/// Where the calling thread wants the model that it reads.
thread_local Ptr<Ptr<ModelDef>> slot_being_read;

void log(const char* message) {
    std::fprintf(stderr, "[MODEL] %s\n", message);
}

// Frees what the part points to but not the PartDef itself, which lies in the model's array of
// parts. The caller therefore has to drop or overwrite that entry afterwards, or its stale
// pointers would be freed again.
void release_part(const PartDef& part) {
    if (part.mesh) {
        heap_free(part.mesh->indices);
        model_definition_clear_vertices(*part.mesh);
        heap_free(part.mesh);
    }
    for (u32 i = 0; i < part.layer_count; ++i) {
        for (const Ptr<char> name : part.layers[i].texture_names) {
            heap_free(name);
        }
    }
    heap_free(part.layers);
}

// Leaves the model empty but usable: with both counts back at 0, all_parts() is empty and
// model_definition_begin_part starts again from the first part.
void release_parts(ModelDef& model) {
    for (const PartDef& part : model.all_parts()) {
        release_part(part);
    }
    heap_free(model.parts);
    model.parts = nullptr;
    model.part_count = model.begun_count = 0;
}

/// A copy of a file name without its folders.
Ptr<char> copy_name(const char* path) {
    const char* name = path;
    // Steps past one separator at a time until none is left. "d:\tex\wall.bmp" becomes
    // "\tex\wall.bmp", then "tex\wall.bmp", then "wall.bmp". A path that ends in a separator gives
    // an empty name.
    while (const char* separator = std::strpbrk(name, ":/\\")) {
        name = separator + 1;
    }
    const u32 size = static_cast<u32>(std::strlen(name)) + 1;
    const Ptr<char> copy = heap_new_temporary<char>(size);
    if (copy) {
        std::memcpy(copy.get(), name, size);
    }
    return copy;
}

constexpr MaterialBlock plain_material{.source_blend = MaterialBlock::in_full, .shine_power = 1, .writes_depth = 1};
constexpr u32 lit_texture = 2;  // how textures and light make a colour

}  // namespace

Ptr<ModelDef> model_definition_read(Ptr<char> file_name) {
    const GuestLocal<Ptr<ModelDef>> slot;
    // Keeps the outer slot and puts it back after parsing, so that a read started within another
    // read does not disturb the outer one's check for a second model.
    const auto outer_slot = std::exchange(slot_being_read, slot.ptr());
    grammar_parse_section(file_name, *model_section, slot.ptr());
    slot_being_read = outer_slot;
    return *slot;
}

GUEST_FUNCTION(sub_0016C9B0, model_definition_release);
void model_definition_release(Ptr<ModelDef> model) {
    if (model) {
        release_parts(*model);
        heap_free(model);
    }
}

// Closes the gaps in place and keeps the order. Index counts of 6, 0 and 3 leave the first and
// third part in places 0 and 1 and make part_count 2. The old copy in place 2 is past the count,
// so release_parts does not free its arrays twice.
void model_definition_remove_empty_parts(ModelDef& model) {
    // Taken before the count is cleared, because all_parts() takes its length from part_count.
    const std::span<PartDef> parts = model.all_parts();
    model.part_count = 0;
    for (const PartDef& part : parts) {
        if (part.mesh->index_count) {
            parts[model.part_count++] = part;
        } else {
            release_part(part);
        }
    }
    // The removed parts may have been opaque ones, so their number is counted anew. The rest keep
    // their order, so opaque parts that came first still do.
    const auto opaque_count = std::ranges::count_if(model.all_parts(), std::mem_fn(&PartDef::is_opaque));
    model.opaque_count = static_cast<u16>(opaque_count);
}

// Each pointer becomes null as its array goes, so a second call does not free it again and
// vertex_place makes a new array when one is needed. The vertex and bone counts stay as they are.
void model_definition_clear_vertices(PartMesh& mesh) {
    heap_free(std::exchange(mesh.positions, nullptr));
    heap_free(std::exchange(mesh.normals, nullptr));
    heap_free(std::exchange(mesh.colours, nullptr));
    for (Ptr<Vec2>& coordinates : mesh.texture_coordinates) {
        heap_free(std::exchange(coordinates, nullptr));
    }
    heap_free(std::exchange(mesh.weights, nullptr));
    model_definition_clear_morphs(mesh);
}

// Also part of clearing the vertices, since a target holds one position for each vertex and its
// size depends on their count.
void model_definition_clear_morphs(PartMesh& mesh) {
    for (u32 i = 0; mesh.morphs && i < mesh.morph_count; ++i) {
        heap_free(mesh.morphs[i]);
    }
    heap_free(std::exchange(mesh.morphs, nullptr));
    mesh.morph_count = 0;
}

// Puts a new model into the slot, from where model_definition_read takes it. The check for a
// second model covers the slot that this thread is reading into; in other slots the pointer is
// replaced.
GUEST_FUNCTION(sub_0016DDA0, model_definition_begin);
Ptr<ModelDef> model_definition_begin(Ptr<Ptr<ModelDef>> slot) {
    if (slot == slot_being_read && *slot) {
        log("a file describes two models; the second one is ignored");
        return nullptr;
    }
    return *slot = heap_new_temporary<ModelDef>();
}

// Needs the layers of all parts, since is_opaque looks at the first layer's blending. The sort is
// stable: glass, wall, floor becomes wall, floor, glass with an opaque_count of 2. Parts move
// here, so a PartDef pointer from before may then point to another part.
GUEST_FUNCTION(sub_0016DDD0, model_definition_end);
void model_definition_end(Ptr<ModelDef> model) {
    if (model) {
        const std::span<PartDef> parts = model->all_parts();
        const auto others = std::stable_partition(parts.begin(), parts.end(), std::mem_fn(&PartDef::is_opaque));
        model->opaque_count = static_cast<u16>(others - parts.begin());
    }
}

GUEST_FUNCTION(sub_0016DEE0, model_definition_set_part_count);
void model_definition_set_part_count(Ptr<ModelDef> model, GrammarArguments arguments) {
    if (!model) {
        return;
    }
    release_parts(*model);
    // A negative count turns into a huge unsigned one, -1 into 4294967295, and so fails the limit
    // check below.
    const u32 count = static_cast<u32>(grammar_read_integer(arguments[0]));
    if (count > ModelDef::part_limit) {
        log("a model has too many parts, and gets none");
        return;
    }
    model->parts = heap_new_temporary<PartDef>(count);
    while (model->parts && model->part_count < count) {
        const Ptr<PartMesh> mesh = heap_new_temporary<PartMesh>();
        if (!mesh) {
            break;
        }
        // The part is counted after its mesh exists, so each counted part has one, and other
        // handlers use part.mesh without a check. When memory runs out midway, the model keeps the
        // parts made so far.
        PartDef& part = model->parts[model->part_count++];
        part.mesh = mesh;
        // Holds until the part's own flags replace it, see model_grammar_read_part_flags.
        part.format = StageList::texture_coordinates | StageList::normals;
    }
}

GUEST_FUNCTION(sub_0016DF50, model_definition_set_weights);
void model_definition_set_weights(Ptr<ModelDef> model, GrammarArguments arguments) {
    const u32 count = static_cast<u32>(grammar_read_integer(arguments[0]));
    if (!model || count == 0) {
        return;
    }
    if (count > PartMesh::bone_limit) {
        log("a model has too many bones, and does not bend");
        return;
    }
    // Reaches the parts that exist now, so the part count has to be read first; a later one makes
    // new meshes without this setting.
    for (PartDef& part : model->all_parts()) {
        part.format |= StageList::bone_weights;
        part.collision |= PartDef::no_collision;
        part.mesh->bone_count = count;
        // The array holds bone_count weights for each vertex, so an old one would be laid out
        // wrongly for the new count.
        heap_free(std::exchange(part.mesh->weights, nullptr));
    }
}

// Hands out the parts in the order of the file. With two parts announced, the third call finds
// begun_count at 2 and returns null, which makes the handlers that get it skip their work.
GUEST_FUNCTION(sub_0016DFC0, model_definition_begin_part);
Ptr<PartDef> model_definition_begin_part(Ptr<ModelDef> model) {
    if (!model || model->begun_count >= model->all_parts().size()) {
        log("a part has no place in its model, and is ignored");
        return nullptr;
    }
    const Ptr<PartDef> part = model->parts + model->begun_count++;
    part->mesh->primitive_kind = PartMesh::triangles;
    return part;
}

GUEST_FUNCTION(sub_0016DFF0, model_definition_add_layer);
void model_definition_add_layer(Ptr<PartDef> part, GrammarArguments arguments) {
    if (!part) {
        return;
    }
    if (!part->layers) {
        // Room for all ten layers is made at once, so the array does not move when layers are
        // added.
        part->layers = heap_new_temporary<MaterialLayer>(PartDef::layer_limit);
    }
    if (!part->layers || part->layer_count >= PartDef::layer_limit) {
        log("a part has too many layers, and loses one");
        return;
    }
    MaterialLayer& layer = part->layers[part->layer_count++];
    bool has_names = false;
    // An empty text skips its place without closing the gap: after an empty first name, the second
    // name still goes to texture_names[1].
    for (u32 i = 0; i < MaterialLayer::texture_limit && arguments[i]; ++i) {
        if (*arguments[i]) {
            has_names = true;
            layer.texture_names[i] = copy_name(arguments[i].get());
        }
    }
    if (grammar_count_arguments(arguments) > MaterialLayer::texture_limit) {
        log("a layer has too many textures, and loses some");
    }
    // A layer whose first texture alone is missing stays all zero.
    if (layer.texture_names[0] || !has_names) {
        layer.block = plain_material;
        layer.block.colours = layer.texture_names[0] ? lit_texture : 0;
    }
}

}  // namespace title
