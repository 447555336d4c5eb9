// The models of characters and objects: skeleton, tracks and value tables that are loaded under one name.
//
// Which kinds of parts there are is written in the game's tables, so it makes entries and models by its own code. Other
// titles, such as the sample, get the bodies here.
#include "title/models/multi_part_model.h"

#include <cstring>
#include <string>
#include <vector>

#include "guest/substitute.h"
#include "title/files/file_path.h"
#include "title/files/resource_loader.h"
#include "title/models/animation/node_attachment.h"
#include "title/models/animation/pose_object.h"
#include "title/models/animation/pose_object_matrices.h"
#include "title/models/animation/track_player.h"
#include "title/models/animation/value_table.h"
#include "title/scene/typed_object.h"
#include "title/system/game_state.h"
#include "title/system/heap.h"
#include "title/system/linked_list.h"
#include "title/system/name_string_pool.h"
#include "title/system/text_compare.h"

namespace title {

namespace {

/// Endings of a kind's files: as they lie on the disc, and as they are asked for.
struct Endings {
    Ptr<char> stored;
    Ptr<char> asked;
};

Endings endings_of(MultiPartEntry::Kind kind) {
    switch (kind) {
        case MultiPartEntry::skeleton:
            return {stored_animation_ending, Text{0x207024, ".anm"}};
        case MultiPartEntry::transform_track:
        case MultiPartEntry::skeleton_node:
            // The check in has_part looks for .trkc on the disc, while create_part asks for .trk,
            // so the two must not be exchanged.
            return {Text{0x20D418, ".trkc"}, Text{0x20D410, ".trk"}};
        case MultiPartEntry::value_table:
            return {value_table_ending, value_table_ending};
        default:
            return {};
    }
}

std::string text(Ptr<char> characters) {
    return characters ? &*characters : "";
}

std::string part_path(const MultiPartModelDef& def, const MultiPartEntry& entry, Ptr<char> model_name,
                      Ptr<char> ending) {
    // Nothing is put between the pieces, so a separator must be part of one of them. Folder "a\",
    // entry "b", model "_c" and ending ".trk" give "a\b_c.trk".
    return text(def.folder) + text(entry.name) + text(model_name) + text(ending);
}

/// The path without the definition's folder and without its ending.
std::string name_in_folder(const MultiPartModelDef& def, Ptr<char> path) {
    const std::string full = text(path), folder = text(def.folder);
    // Cuts by length alone, without comparing the folder's text. The limit keeps substr from
    // throwing when the path is shorter than the folder; the name is then empty.
    const std::string name = full.substr(std::min(folder.size(), full.size()));
    return name.substr(0, name.find(text(name_separator)));
}

// Looks for the node and, if it is missing while the skeleton is idle, resumes the skeleton for
// another try. The inner call recurses again unless the node is found or the flag is clear, so
// this relies on pose_object_resume. With an active skeleton, a negative node number is passed on.
Ptr<NodeAttachment> attach_to_node(Ptr<PoseObject> pose, Ptr<char> node_name) {
    const s32 node = pose_object_find_node(pose, node_name);
    if (node >= 0 || !(pose->flags & PoseObject::skeleton_is_idle)) {
        return node_attachment_create(pose, node);
    }
    pose_object_resume(pose, false);
    const Ptr<NodeAttachment> attachment = attach_to_node(pose, node_name);
    pose_object_suspend(pose);
    return attachment;
}

// Besides returning the player, the skeleton case stores it in def.pose, which the skeleton_node
// case reads. Without a pose a node entry gets a null player, and create_part then leaves its
// slots empty.
Ptr<TypedObject> create_player(MultiPartModelDef& def, const MultiPartEntry& entry, Ptr<char> node_name,
                               ModelLoading loading) {
    switch (entry.kind) {
        case MultiPartEntry::skeleton:
            return def.pose = pose_object_create(GuestText(part_path(def, entry, nullptr, skeleton_ending)), loading);
        case MultiPartEntry::transform_track: {
            const Ptr<TrackPlayer> player = track_player_create();
            if (player) {
                player->track_flags |= TrackPlayer::keeps_visibility;
            }
            return player;
        }
        case MultiPartEntry::skeleton_node:
            return def.pose ? attach_to_node(def.pose, node_name) : nullptr;
        case MultiPartEntry::value_table:
            return value_player_create();
        default:
            return nullptr;
    }
}

/// Whether a model of that name has such a part.
bool has_part(const MultiPartModelDef& def, const MultiPartEntry& entry, Ptr<char> model_name) {
    // Kinds without an ending have no file to look for and count as present, except nothing. A
    // kind of 6 thus gets a slot, which create_part leaves empty.
    const Ptr<char> ending = endings_of(entry.kind).stored;
    return ending ? file_path_exists(GuestText(part_path(def, entry, model_name, ending)))
                  : entry.kind != MultiPartEntry::nothing;
}

std::vector<Ptr<MultiPartEntry>> find_parts(const MultiPartModelDef& def, Ptr<char> model_name) {
    std::vector<Ptr<MultiPartEntry>> parts;
    // The name must fit with its terminator: 31 characters pass, 32 give no parts, and
    // create_model then makes a model without slots.
    if (std::strlen(&*model_name) < sizeof(MultiPartModel::name)) {
        for (MultiPartEntry& entry : items(def.entries, def.entry_count)) {
            if (has_part(def, entry, model_name)) {
                // The pointer leads into def.entries and ends up in a slot, so entries must be
                // added before models are made: add_entry may get a new address from heap_resize.
                parts.push_back(Ptr<MultiPartEntry>::of(entry));
            }
        }
    }
    return parts;
}

Ptr<MultiPartEntry> add_entry(Ptr<MultiPartModelDef> def, Ptr<char> path, Ptr<char> node_name,
                              MultiPartEntry::Kind kind, ModelLoading loading) {
    const u32 size = (def->entry_count + 1) * sizeof(MultiPartEntry);
    const auto entries = heap_resize(def->entries, size).as<MultiPartEntry>();
    if (!entries) {
        return nullptr;
    }
    def->entries = entries;
    const Ptr<MultiPartEntry> entry = entries + def->entry_count++;
    *entry = {};
    entry->name = name_string_pool_add(*level_names_pool, GuestText(name_in_folder(*def, path)));
    entry->kind = kind;
    // Comes after the name is set, because a skeleton's path is built from it. A null player is
    // not reported; the entry is returned all the same.
    entry->player = create_player(*def, *entry, node_name, loading);
    return entry;
}

Ptr<MultiPartModel> create_model(Ptr<MultiPartModelDef> def, Ptr<char> name, ModelLoading loading) {
    const std::vector<Ptr<MultiPartEntry>> parts = find_parts(*def, name);
    // One block holds the record and its slots: three parts take 60 + 3 * 8 = 84 bytes, and
    // heap_free(model) releases them together.
    const u32 size = static_cast<u32>(sizeof(MultiPartModel) + parts.size() * sizeof(MultiPartSlot));
    const auto model = heap_allocate(size).as<MultiPartModel>();
    if (!model) {
        return nullptr;
    }
    model->parts = (model + 1).as<MultiPartSlot>();
    // Leaves the last byte unwritten, and part_count below is counted up without being set first,
    // so both rely on heap_allocate giving zeroed memory.
    std::strncpy(model->name, &*name, sizeof(model->name) - 1);
    list_node_insert(def->models, model->node, model);
    model->owner = def;
    resource_queue_set_priority(1);
    for (const Ptr<MultiPartEntry> entry : parts) {
        // Counted even for a suspended load, so that multi_part_model_reload finds the empty
        // slots.
        const Ptr<MultiPartSlot> slot = model->parts + model->part_count++;
        slot->entry = entry;
        if (loading != ModelLoading::suspended) {
            multi_part_model_create_part(model, slot, loading);
        }
    }
    resource_queue_set_priority(0);
    return model;
}

void create_part(Ptr<MultiPartModel> model, Ptr<MultiPartSlot> slot, ModelLoading loading) {
    const MultiPartEntry& entry = *slot->entry;
    const Ptr<char> name = Ptr<char>::of(model->name[0]);
    const GuestText path(part_path(*model->owner, entry, name, endings_of(entry.kind).asked));
    if (!entry.player) {
        return;
    }
    switch (entry.kind) {
        case MultiPartEntry::skeleton:
            // The part is kept in two places; code that destroys it and keeps the model must clear
            // both, as multi_part_model_unload does.
            model->pose_animation = pose_animation_create(entry.player.as<PoseObject>(), path, loading);
            slot->part = model->pose_animation;
            break;
        case MultiPartEntry::transform_track:
        case MultiPartEntry::skeleton_node:
            slot->part = track_player_add_member(entry.player, path, loading);
            break;
        case MultiPartEntry::value_table:
            // The loading argument has no effect on value tables; the game state decides the last
            // argument instead.
            slot->part = value_player_add_member(entry.player, path, *game_state != GameState::loading);
            break;
        default:
            break;
    }
}

}  // namespace

GUEST_SUBSTITUTE(sub_001425B0, add_entry);
GUEST_SUBSTITUTE(sub_001429D0, create_model);
GUEST_SUBSTITUTE(sub_001427F0, create_part);

GUEST_FUNCTION(sub_00142D20, multi_part_def_create_models);
void multi_part_def_create_models(Ptr<MultiPartModelDef> def, ModelLoading loading) {
    // Both models get the same name and so the same files, but each has its own slots and can play
    // by itself.
    def->current = multi_part_model_create(def, empty_text, loading);
    def->queued = multi_part_model_create(def, empty_text, loading);
}

GUEST_FUNCTION(sub_00142CD0, multi_part_model_release);
void multi_part_model_release(Ptr<MultiPartModel> model) {
    if (!model) {
        return;
    }
    MultiPartModelDef& def = *model->owner;
    for (Ptr<MultiPartModel>* user : {&def.current, &def.queued, &def.last_played}) {
        if (*user == model) {
            *user = nullptr;
        }
    }
    for (MultiPartSlot& slot : items(model->parts, model->part_count)) {
        if (slot.part) {
            typed_instance_destroy(slot.part);
        }
    }
    list_node_unlink(model->node);
    heap_free(model);
}

GUEST_FUNCTION(sub_00142D50, multi_part_def_release);
void multi_part_def_release(MultiPartModelDef& def) {
    // Ends because each release unlinks the first model. Models go before the entries, whose
    // players their parts were made from. The node's owner is the model itself, unlike
    // MultiPartModel::owner, which is the definition.
    while (def.models.first) {
        multi_part_model_release(def.models.first->owner.as<MultiPartModel>());
    }
    for (MultiPartEntry& entry : items(def.entries, def.entry_count)) {
        if (entry.player) {
            typed_object_destroy_with_members(entry.player);
        }
    }
    heap_free(def.entries);
    def.entries = nullptr;
    def.entry_count = 0;
    def.pose = nullptr;
}

}  // namespace title
