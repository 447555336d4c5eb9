// Fills vertex buffers, and prepares what bends for being bent.
#include "title/models/model_mesh_build.h"

#include <algorithm>
#include <bit>
#include <cstdio>
#include <cstring>

#include "hle/d3d8_calls.h"
#include "title/drawing/render_device.h"
#include "title/files/data_file_buffer.h"
#include "title/files/resource_loader.h"
#include "title/maths/scalar_math.h"
#include "title/models/model_definition.h"
#include "title/models/model_mesh.h"
#include "title/system/heap.h"
#include "title/system/title_lock.h"

namespace title {

namespace {

// Builds a drawable mesh from the geometry of a part, and frees it. The guest entry points for a
// part in memory and for a compiled file both end in build, which mends the indices, checks the
// source, lays out one vertex and then fills the buffer and the arrays for skinning and morphing.
// The mesh owns copies of all arrays it keeps, so the source can go away afterwards, while the
// stage list is only pointed to. Fields are taken to be zero in a new mesh: sizes and counts are
// added up from there, and the release after a failure relies on null for what was not made.
template <class T>
Ptr<T> copy_array(Ptr<const T> source, u32 count) {
    const Ptr<T> copy = source ? heap_new<T>(count) : nullptr;
    if (copy) {
        std::copy_n(source.get(), count, copy.get());
    }
    return copy;
}

/// How many of a part's things are drawn.
u32 keep_to_limit(u32 count, u32 limit, const char* things) {
    if (count > limit) {
        std::fprintf(stderr, "[MODEL] a part has %u %s, and is drawn with %u\n", count, things, limit);
    }
    // The surplus is cut from the end, because the callers copy or count from the first element
    // on.
    return std::min(count, limit);
}

/// Decides what a vertex holds, and where.
void lay_out_vertices(ModelMesh& mesh) {
    const u32 format = mesh.stages->format;
    // Each call returns the offset at which the new element starts and then moves the end of the
    // vertex. Position, normal, colour and one texture set lie at 0, 12, 24 and 28, which gives a
    // size of 36 and the format 0x152.
    const auto add = [&](u32 code, u32 size) {
        mesh.vertex_format += code;
        return std::exchange(mesh.vertex_size, mesh.vertex_size + size);
    };
    mesh.position_offset = add(0x2, sizeof(Vec3));
    if (format & StageList::normals) {
        mesh.normal_offset = add(0x10, sizeof(Vec3));
    }
    if (format & StageList::colours) {
        mesh.colour_offset = add(0x40, sizeof(u32));
    }
    // The highest bit set among the lower four decides, so a gap still gets its place: 0101 makes
    // three sets, the one in the middle included.
    const u32 sets = std::bit_width(format & 0xF);
    for (u32 i = 0; i < sets; ++i) {
        // The number of texture sets is stored from bit 8 of the format upwards, so adding 0x100
        // counts one more set.
        mesh.texture_offsets[i] = add(0x100, sizeof(Vec2));
    }
}

/// Writes one thing of all vertices; what the source lacks stays as it is.
template <class T>
void fill(u8* vertices, const ModelMesh& mesh, u32 offset, Ptr<const T> values) {
    // Vertices are interleaved: with a size of 36 and an offset of 24, the value for vertex 2 goes
    // to byte 96. A null source ends the loop before its first round.
    for (u32 i = 0; values && i < mesh.vertex_count; ++i) {
        std::memcpy(vertices + i * mesh.vertex_size + offset, &values[i], sizeof(T));
    }
}

// Gives alpha in the top byte, then x, y and z. Components are expected from 0 to 1; the mask
// keeps a larger one out of its neighbour's bits but does not clamp it, so with a scale of 255 a 2
// gives 510 and leaves 254.
u32 pack_colour(const Vec4& colour) {
    const f32 scale = Number{0x20A0B0, 255};
    const auto byte = [&](f32 value) { return static_cast<u32>(math_round_to_int(value * scale)) & 0xFF; };
    return byte(colour.w) << 24 | byte(colour.x) << 16 | byte(colour.y) << 8 | byte(colour.z);
}

void fill_vertices(u8* vertices, const ModelMesh& mesh, const PartMesh& source) {
    const u32 format = mesh.stages->format;
    fill<Vec3>(vertices, mesh, mesh.position_offset, source.positions);
    if (format & StageList::normals) {
        fill<Vec3>(vertices, mesh, mesh.normal_offset, source.normals);
    }
    for (u32 i = 0; (format & StageList::colours) && i < mesh.vertex_count; ++i) {
        // Unlike the other elements, a missing colour is written, as opaque white; the buffer
        // would otherwise keep whatever it held.
        const u32 colour = source.colours ? pack_colour(source.colours[i]) : 0xFFFFFFFF;
        std::memcpy(vertices + i * mesh.vertex_size + mesh.colour_offset, &colour, sizeof(colour));
    }
    // Offset 0 marks a set that is not there. No real set can have it, since the position takes
    // the start of the vertex, and sets are laid out without gaps, so the first 0 ends the list.
    for (u32 i = 0; i < std::size(mesh.texture_offsets) && mesh.texture_offsets[i]; ++i) {
        fill<Vec2>(vertices, mesh, mesh.texture_offsets[i], source.texture_coordinates[i]);
    }
}

/// Makes the vertex buffer; false when there is no memory for it.
bool create_vertices(ModelMesh& mesh, const PartMesh& source) {
    // Held until the vertices are filled; model_mesh_release takes the same lock to give the
    // buffer back.
    const TitleLockScope lock(render_lock);
    mesh.vertices = hle::d3d_vertex_buffer_create(mesh.vertex_size * mesh.vertex_count);
    const Ptr<void> vertices = mesh.vertices ? hle::d3d_vertex_buffer_lock(mesh.vertices, 0) : nullptr;
    if (vertices) {
        fill_vertices(vertices.as<u8>().get(), mesh, source);
    }
    return vertices != nullptr;
}

/// Keeps the four bones with the greatest weights of one vertex, and makes these add up to 1.
void choose_bones(const ModelMesh& mesh, u32 vertex, const PartMesh& source) {
    constexpr u32 most = 4;
    f32 row[PartMesh::bone_limit];
    // The loop below strikes out weights, so it works on a copy. The row has room because is_sound
    // has refused more bones than the limit.
    std::copy_n(source.weights.get() + vertex * source.bone_count, source.bone_count, row);
    u32 count;
    f32 sum;
    // Each round counts and sums afresh, then strikes the smallest weight while more than four are
    // left. From 0.4, 0.3, 0.1, 0.1, 0.05, 0.05 it drops the fifth, then the sixth, and ends with
    // a sum of 0.9. Of equal weights the one with the lower bone number goes first.
    for (;;) {
        count = 0;
        sum = 0;
        u32 smallest = 0;
        for (u32 bone = 0; bone < source.bone_count; ++bone) {
            if (row[bone] > 0) {
                smallest = count == 0 || row[bone] < row[smallest] ? bone : smallest;
                sum += row[bone];
                ++count;
            }
        }
        if (count <= most) {
            break;
        }
        row[smallest] = 0;
    }
    u32 place = 0;
    for (u32 bone = 0; bone < source.bone_count; ++bone) {
        if (row[bone] > 0) {
            mesh.bones[vertex][place] = static_cast<u8>(bone);
            // In that example 0.4 becomes 0.444. A vertex without positive weights has the sum 0
            // but does not get here, and keeps a bone count of 0.
            mesh.weights[vertex][place] = row[bone] * (1 / sum);
            ++place;
        }
    }
    mesh.bone_counts[vertex] = static_cast<u8>(count);
}

bool add_skin(ModelMesh& mesh, const PartMesh& source) {
    mesh.rest_positions = copy_array<Vec3>(source.positions, mesh.vertex_count);
    mesh.rest_normals = copy_array<Vec3>(source.normals, mesh.vertex_count);
    mesh.bone_counts = heap_new<u8>(mesh.vertex_count);
    mesh.bones = heap_new<u8[4]>(mesh.vertex_count);
    mesh.weights = heap_new<f32[4]>(mesh.vertex_count);
    // Normals are left out of the check, because a part may have none and copy_array gives null
    // for that as well as for lack of memory.
    if (!mesh.rest_positions || !mesh.bone_counts || !mesh.bones || !mesh.weights) {
        return false;
    }
    for (u32 i = 0; i < mesh.vertex_count; ++i) {
        choose_bones(mesh, i, source);
    }
    return true;
}

bool add_morphs(ModelMesh& mesh, const PartMesh& source) {
    const u32 count = keep_to_limit(source.morph_count, PartMesh::morph_limit, "morph targets");
    mesh.morphs = heap_new<Ptr<Vec3>>(count);
    if (!mesh.morphs) {
        return false;
    }
    // The count in the mesh itself is the loop variable and rises only after a copy has succeeded,
    // so a release after a failure frees just the finished targets. A target without positions
    // fails the whole mesh.
    for (; mesh.morph_count < count; ++mesh.morph_count) {
        Ptr<Vec3>& morph = mesh.morphs[mesh.morph_count];
        morph = copy_array<Vec3>(source.morphs[mesh.morph_count], mesh.vertex_count);
        if (!morph) {
            return false;
        }
    }
    return true;
}

/// Whether the geometry has what its format needs, in numbers that drawing can take.
bool is_sound(const PartMesh& source) {
    // The vertex count is tested here, before build narrows it to 16 bits. Too many indices are no
    // reason to refuse, since build cuts them to the limit.
    const u32 format = source.stages->format;
    const bool has_bones = format & StageList::bone_weights;
    return source.positions && source.indices && source.vertex_count <= PartMesh::vertex_limit &&
           (!has_bones || (source.weights && source.bone_count <= PartMesh::bone_limit));
}

Ptr<ModelMesh> build(PartMesh& source) {
    // Comes before the test for emptiness, because mending can take the last triangle. An empty
    // part gives null without a message.
    model_mesh_mend_corners(source);
    if (source.is_empty()) {
        return nullptr;
    }
    const Ptr<ModelMesh> mesh = is_sound(source) ? heap_new<ModelMesh>() : nullptr;
    if (!mesh) {
        std::fprintf(stderr, "[MODEL] %s: a part cannot be drawn\n", resource_name_being_read().c_str());
        return nullptr;
    }
    mesh->primitive_kind = source.primitive_kind;
    mesh->stages = source.stages;
    mesh->vertex_count = static_cast<u16>(source.vertex_count);
    mesh->index_count = static_cast<u16>(keep_to_limit(source.index_count, PartMesh::index_limit, "corners"));
    // Needs the stages set above, and must come before create_vertices, which sizes the buffer
    // with the result.
    lay_out_vertices(*mesh);
    mesh->indices = copy_array<u16>(source.indices, mesh->index_count);

    const u32 format = source.stages->format;
    // The first step that fails keeps the later ones from running; their fields stay null for the
    // release.
    const bool is_complete = mesh->indices && create_vertices(*mesh, source) &&
                             (!(format & StageList::bone_weights) || add_skin(*mesh, source)) &&
                             (!(format & StageList::morph_targets) || add_morphs(*mesh, source));
    if (!is_complete) {
        model_mesh_release(mesh);
        return nullptr;
    }
    return mesh;
}

/// Takes the arrays of a stored geometry, all of them even when one is too short. The result is false when the part
/// cannot be drawn without that one; else it is drawn as if the array were missing.
bool take_arrays(DataItemReader& items, PartMesh& mesh) {
    bool is_whole = true;
    const auto take = [&]<class T>(Ptr<T>& array, u64 count, bool is_needed = true) {
        // An item is taken for every array, usable or not, so that the next call meets the right
        // one.
        const DataItem item = items.take();
        array = item.records<T>(count);
        // An empty item means that the array is absent, not damaged.
        is_whole &= array || item.size == 0 || !is_needed;
    };
    const u32 vertices = mesh.vertex_count;
    take(mesh.indices, mesh.index_count);
    take(mesh.positions, vertices);
    take(mesh.normals, vertices, false);
    take(mesh.colours, vertices, false);
    for (Ptr<Vec2>& coordinates : mesh.texture_coordinates) {
        take(coordinates, vertices, false);
    }
    // Multiplied in 64 bits: 65536 vertices with 65536 bones would wrap to 0 in 32 bits and pass
    // as a tiny array.
    take(mesh.weights, u64{vertices} * mesh.bone_count);
    // The item for the table of targets is there even without targets and has to be stepped over.
    if (mesh.morph_count == 0) {
        items.take();
        mesh.morphs = nullptr;
        return is_whole;
    }
    mesh.morphs = items.take_needed<Ptr<Vec3>>(mesh.morph_count);
    for (u32 i = 0; !items.is_lost && i < mesh.morph_count; ++i) {
        take(mesh.morphs[i], vertices);
    }
    return is_whole;
}

}  // namespace

void model_mesh_mend_corners(PartMesh& mesh) {
    const std::span<u16> indices = mesh.all_indices();
    const auto is_open = [&](u16 corner) { return corner >= mesh.all_positions().size(); };
    const auto first = std::ranges::find_if_not(indices, is_open);
    // Intact indices are left untouched, including a surplus at the end that makes no full
    // triangle.
    if (std::ranges::none_of(indices, is_open)) {
        return;
    }
    std::fprintf(stderr, "[MODEL] %s: a part has corners that the file does not describe, and loses them\n",
                 resource_name_being_read().c_str());
    if (mesh.primitive_kind == PartMesh::triangles || first == indices.end()) {
        mesh.index_count = 0;
        // Whole triangles move forward in place; the write position cannot pass the read position.
        // One or two indices left over at the end are dropped. A strip without a single sound
        // corner also comes here and ends with no indices.
        for (std::size_t i = 0; i + 3 <= indices.size(); i += 3) {
            const auto corners = indices.subspan(i, 3);
            if (std::ranges::none_of(corners, is_open)) {
                std::ranges::copy(corners, indices.begin() + mesh.index_count);
                mesh.index_count += 3;
            }
        }
        return;
    }
    // A strip stays in one piece when another of its corners comes twice.
    u16 sound = *first;
    // With 4 vertices, the strip 9, 0, 1, 8, 2 becomes 0, 0, 1, 1, 2. Bad corners at the start
    // take the first sound one. Triangles with two equal corners have no area and draw nothing.
    for (u16& corner : indices) {
        sound = corner = is_open(corner) ? sound : corner;
    }
}

// The part's own geometry is worked on, so mending changes its index array for later users too.
GUEST_FUNCTION(sub_0018EFC0, model_mesh_build);
Ptr<ModelMesh> model_mesh_build(Ptr<PartDef> part) {
    return build(*part->mesh);
}

Ptr<ModelMesh> model_mesh_take(DataItemReader& items, Ptr<StageList> stages) {
    // Marks where the blocks of this geometry begin, so that only these are given back at the end,
    // whether the mesh was built or not.
    const std::size_t earlier_blocks = items.blocks.size();
    heap_temporary_begin();
    const Ptr<PartMesh> source = items.take_needed<PartMesh>();
    const bool is_whole = source && take_arrays(items, *source);
    heap_temporary_end();
    Ptr<ModelMesh> mesh;
    if (is_whole && !items.is_lost) {
        // Set only after the record has been read, and needed by build, which takes the vertex
        // format from it.
        source->stages = stages;
        mesh = build(*source);
    } else {
        std::fprintf(stderr, "[MODEL] %s: the geometry of a part is damaged\n", resource_name_being_read().c_str());
    }
    items.free_blocks(earlier_blocks);
    return mesh;
}

GUEST_FUNCTION(sub_0018F7D0, model_mesh_read);
Ptr<ModelMesh> model_mesh_read(Ptr<DataFileBuffer> file, Ptr<StageList> stages) {
    DataItemReader items{file};
    return model_mesh_take(items, stages);
}

// Also frees a half-built mesh: arrays that were not made are passed on as null. The morph targets
// go before the table that lists them. The stage list is not freed, as the mesh does not own it.
GUEST_FUNCTION(sub_0018F8B0, model_mesh_release);
void model_mesh_release(Ptr<ModelMesh> mesh) {
    if (!mesh) {
        return;
    }
    for (u32 i = 0; i < mesh->morph_count; ++i) {
        heap_free(mesh->morphs[i]);
    }
    for (const Ptr<void> block :
         {Ptr<void>{mesh->rest_positions}, Ptr<void>{mesh->rest_normals}, Ptr<void>{mesh->bone_counts},
          Ptr<void>{mesh->bones}, Ptr<void>{mesh->weights}, Ptr<void>{mesh->morphs}, Ptr<void>{mesh->indices},
          mesh->unknown_112, mesh->unknown_124[0], mesh->unknown_124[1]}) {
        heap_free(block);
    }
    if (mesh->vertices) {
        const TitleLockScope lock(render_lock);
        hle::d3d_resource_release(mesh->vertices);
    }
    heap_free(mesh);
}

}  // namespace title
