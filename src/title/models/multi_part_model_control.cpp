// Plays models made of several parts as if they were one.
#include "title/models/multi_part_model_control.h"

#include <string>

#include "title/files/file_path.h"
#include "title/files/file_stream.h"
#include "title/files/resource_cache.h"
#include "title/models/animation/anim_play_record.h"
#include "title/models/animation/pose_object.h"
#include "title/models/animation/track_player.h"
#include "title/models/multi_part_model.h"
#include "title/scene/typed_object.h"
#include "title/system/list_records.h"
#include "title/system/text_compare.h"

namespace title {

namespace {

/// Calls a function with every loaded part of a model.
template <class Function, class... Arguments>
void for_each_part(Ptr<MultiPartModel> model, Function function, Arguments... arguments) {
    for (const MultiPartSlot& slot : items(model->parts, model->part_count)) {
        if (slot.part) {
            function(slot.part, arguments...);
        }
    }
}

// The part found here answers for the whole model in the questions about frame and play state,
// since the parts are started, stopped and set together. Null means that no slot is loaded.
Ptr<AnimPlayRecord> first_part(Ptr<MultiPartModel> model) {
    for (const MultiPartSlot& slot : items(model->parts, model->part_count)) {
        if (slot.part) {
            return slot.part;
        }
    }
    return nullptr;
}

template <class Function>
void for_each_model(const MultiPartModelDef& def, Function function) {
    for (const Ptr<MultiPartModel> model : records<MultiPartModel>(def.models)) {
        function(model);
    }
}

// Returns the newest match, as the list begins with the newest model. With by_script, models whose
// is_script_loaded is zero are passed over even when the name fits.
Ptr<MultiPartModel> find_model(const MultiPartModelDef& def, Ptr<char> name, bool by_script) {
    for (const Ptr<MultiPartModel> model : records<MultiPartModel>(def.models)) {
        if ((!by_script || model->is_script_loaded) && text_equals(model->name, name)) {
            return model;
        }
    }
    return nullptr;
}

}  // namespace

// Starts every loaded part and records the call in the definition. The record is written even when
// no part is loaded, so that multi_part_model_reload can start the animation later.
void multi_part_model_play_unhooked(Ptr<MultiPartModel> model, PlayMode mode, u32 first_frame, u32 last_frame, f32 rate,
                                    f32 fade) {
    MultiPartModelDef& def = *model->owner;
    const auto first = static_cast<u16>(first_frame), last = static_cast<u16>(last_frame);
    for_each_part(model, [&](Ptr<AnimPlayRecord> part) {
        // Decided for each part against the old last_played, which is therefore set only after the
        // loop. With a fade_time of 4, a fade of 10 becomes 0 if this model was also the last one
        // played, and stays 10 after another model; a fade of 4 stays 4.
        const bool starts_at_once = def.last_played == model && fade > part->fade_time;
        anim_play_record_start(part, mode, first, last, rate, starts_at_once ? 0 : fade);
    });
    def.last_played = model;
    def.first_frame = def.resume_frame = first;
    def.last_frame = last;
    def.play_mode = static_cast<u16>(mode);
    def.rate = rate;
}

GUEST_FUNCTION(sub_00142E60, multi_part_model_stop);
void multi_part_model_stop(Ptr<MultiPartModel> model) {
    for_each_part(model, anim_play_record_stop);
}

GUEST_FUNCTION(sub_00142EA0, multi_part_model_pause);
void multi_part_model_pause(Ptr<MultiPartModel> model, bool pause) {
    for_each_part(model, anim_play_record_pause, pause);
}

GUEST_FUNCTION(sub_00142F10, multi_part_model_set_frame);
void multi_part_model_set_frame(Ptr<MultiPartModel> model, f32 frame) {
    for_each_part(model, anim_play_record_set_frame, frame);
}

GUEST_FUNCTION(sub_00142F80, multi_part_model_set_rate);
void multi_part_model_set_rate(Ptr<MultiPartModel> model, f32 rate) {
    for_each_part(model, anim_play_record_set_rate, rate);
}

GUEST_FUNCTION(sub_00142F50, multi_part_model_is_playing);
PlayMode multi_part_model_is_playing(Ptr<MultiPartModel> model) {
    const Ptr<AnimPlayRecord> part = first_part(model);
    return part ? anim_play_record_running(part) : PlayMode::stopped;
}

GUEST_FUNCTION(sub_00142EE0, multi_part_model_get_frame);
f64 multi_part_model_get_frame(Ptr<MultiPartModel> model) {
    const Ptr<AnimPlayRecord> part = first_part(model);
    return part ? anim_play_record_get_frame(part) : 0;
}

void multi_part_model_wait_for_file(Ptr<MultiPartModel> model) {
    // Only the first part is asked whether it is loading; the answer decides for all loaded parts.
    const Ptr<AnimPlayRecord> part = first_part(model);
    if (part && anim_play_is_loading(part)) {
        for_each_part(model, anim_play_record_hold_back);
    }
}

GUEST_FUNCTION(sub_001431C0, multi_part_model_is_ready);
bool multi_part_model_is_ready(Ptr<MultiPartModel> model) {
    for (const MultiPartSlot& slot : items(model->parts, model->part_count)) {
        const bool has_file =
            slot.entry->kind >= MultiPartEntry::skeleton && slot.entry->kind < MultiPartEntry::nothing;
        if (slot.part && has_file && !pose_animation_is_loaded(slot.part.as<PoseAnimation>())) {
            return false;
        }
    }
    // Empty slots do not hold up the loop, but at least one part must be there: one loaded part
    // and two empty slots give true, three empty slots give false.
    return static_cast<bool>(first_part(model));
}

GUEST_FUNCTION(sub_00142FC0, multi_part_model_unload);
void multi_part_model_unload(Ptr<MultiPartModel> model) {
    MultiPartModelDef& def = *model->owner;
    // Read before the parts are destroyed. The test for a loaded part matters when the model is
    // unloaded twice: otherwise the second call would save frame 0 and stopped over the real
    // position. The frame loses its fraction, so 12.7 is resumed at 12.
    if (def.last_played == model && first_part(model)) {
        def.resume_frame = static_cast<u16>(multi_part_model_get_frame(model));
        def.play_mode = static_cast<u16>(multi_part_model_is_playing(model));
    }
    for (MultiPartSlot& slot : items(model->parts, model->part_count)) {
        if (slot.part) {
            typed_instance_destroy(slot.part);
            // Marks the slot as empty, which is what multi_part_model_reload looks for, and keeps
            // a second unload from destroying the part again.
            slot.part = nullptr;
        }
    }
    model->pose_animation = nullptr;
}

GUEST_FUNCTION(sub_00143080, multi_part_model_reload);
void multi_part_model_reload(Ptr<MultiPartModel> model, bool queued) {
    const MultiPartModelDef& def = *model->owner;
    // A def.folder of "a" gives "models\a\"; a null one gives "models\\".
    const std::string folder = &*model_folder + std::string(def.folder ? &*def.folder : "") + &*folder_separator;
    // A named object, so that it lasts until the end of the function and thus through all loads
    // below.
    const FileFolder in_folder{GuestText(folder)};
    for (MultiPartSlot& slot : items(model->parts, model->part_count)) {
        if (!slot.part) {
            multi_part_model_create_part(model, Ptr<MultiPartSlot>::of(slot),
                                         queued ? ModelLoading::queued : ModelLoading::now);
        }
    }
    if (def.last_played == model) {
        // Copied first, because playing sets resume_frame back to first_frame. With a first frame
        // of 10 and a resume frame of 37, the animation is started from 10 and then moved to 37.
        const f32 frame = def.resume_frame;
        multi_part_model_play(model, PlayMode(def.play_mode), def.first_frame, def.last_frame, def.rate, 0);
        multi_part_model_set_frame(model, frame);
    }
}

GUEST_FUNCTION(sub_00143250, multi_part_def_find_model);
Ptr<MultiPartModel> multi_part_def_find_model(MultiPartModelDef& def, Ptr<char> name) {
    return find_model(def, name, false);
}

GUEST_FUNCTION(sub_00143290, multi_part_def_find_script_model);
Ptr<MultiPartModel> multi_part_def_find_script_model(MultiPartModelDef& def, Ptr<char> name) {
    return find_model(def, name, true);
}

bool multi_part_def_has_model(MultiPartModelDef& def, Ptr<MultiPartModel> model) {
    bool is_found = false;
    // Compares addresses and reads nothing through the given pointer, so it may be one whose model
    // is already released.
    for_each_model(def, [&](Ptr<MultiPartModel> each) { is_found |= each == model; });
    return is_found;
}

GUEST_FUNCTION(sub_001432D0, multi_part_def_keep_visible);
void multi_part_def_keep_visible(MultiPartModelDef& def, bool keep) {
    for (const MultiPartEntry& entry : items(def.entries, def.entry_count)) {
        if (entry.kind == MultiPartEntry::transform_track && entry.player) {
            // The flag sits in the player of the entry, not in a model's part, so no model needs
            // to be loaded. Entries added later start with the flag set by create_player.
            u8& flags = entry.player.as<TrackPlayer>()->track_flags;
            flags =
                static_cast<u8>(keep ? flags | TrackPlayer::keeps_visibility : flags & ~TrackPlayer::keeps_visibility);
        }
    }
}

GUEST_FUNCTION(sub_00143320, multi_part_def_swap_and_play);
void multi_part_def_swap_and_play(MultiPartModelDef& def, PlayMode mode, u32 first_frame, u32 last_frame, f32 rate,
                                  f32 fade) {
    if (def.current) {
        // Without a current model nothing is swapped. After the swap current can be null, if
        // queued was, hence the second check. While the two models alternate, the one started is
        // not last_played, so its parts get the full fade.
        std::swap(def.current, def.queued);
        if (def.current) {
            multi_part_model_play(def.current, mode, first_frame, last_frame, rate, fade);
        }
    }
}

GUEST_FUNCTION(sub_00143340, multi_part_def_stop);
void multi_part_def_stop(MultiPartModelDef& def) {
    if (def.current) {
        multi_part_model_stop(def.current);
    }
}

GUEST_FUNCTION(sub_00143360, multi_part_def_pause);
void multi_part_def_pause(MultiPartModelDef& def, bool pause) {
    if (def.current) {
        multi_part_model_pause(def.current, pause);
    }
}

GUEST_FUNCTION(sub_001433D0, multi_part_def_set_frame);
void multi_part_def_set_frame(MultiPartModelDef& def, f32 frame) {
    if (def.current) {
        multi_part_model_set_frame(def.current, frame);
    }
}

GUEST_FUNCTION(sub_001433F0, multi_part_def_is_playing);
PlayMode multi_part_def_is_playing(MultiPartModelDef& def) {
    return def.current ? multi_part_model_is_playing(def.current) : PlayMode::stopped;
}

GUEST_FUNCTION(sub_00143380, multi_part_def_get_frame);
f64 multi_part_def_get_frame(MultiPartModelDef& def) {
    return def.current ? multi_part_model_get_frame(def.current) : 0;
}

GUEST_FUNCTION(sub_00143430, multi_part_def_unload);
void multi_part_def_unload(MultiPartModelDef& def) {
    for_each_model(def, multi_part_model_unload);
    // The skeleton goes after the animations that were created on it. The flag keeps an idle
    // skeleton from being suspended twice.
    if (def.pose && !(def.pose->flags & PoseObject::skeleton_is_idle)) {
        pose_object_suspend(def.pose);
    }
}

GUEST_FUNCTION(sub_00143470, multi_part_def_reload);
void multi_part_def_reload(MultiPartModelDef& def, bool queued) {
    // Reverse order of multi_part_def_unload: the skeleton comes back before the parts that use it
    // are created.
    if (def.pose && def.pose->flags & PoseObject::skeleton_is_idle) {
        pose_object_resume(def.pose, queued);
    }
    for_each_model(def, [=](Ptr<MultiPartModel> model) { multi_part_model_reload(model, queued); });
}

bool model_is_loading(Ptr<MultiPartModel> model) {
    // A null model and empty slots count as not loading, so an unloaded model is neither loading
    // here nor ready in multi_part_model_is_ready.
    return model && std::ranges::any_of(items(model->parts, model->part_count), [](const MultiPartSlot& slot) {
               const bool has_file =
                   slot.entry->kind >= MultiPartEntry::skeleton && slot.entry->kind < MultiPartEntry::nothing;
               const Ptr<PoseAnimation> animation = slot.part.as<PoseAnimation>();
               return has_file && animation && animation->file->state == ResourceRecord::loading;
           });
}

}  // namespace title
