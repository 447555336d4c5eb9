// Loads and drops the hero's 150 animation models by feature and level, and sets the hero's values anew whenever he
// enters another room.
#include "title/hero/animations.h"

#include <algorithm>

#include "guest/format.h"
#include "title/actors/actor_record.h"
#include "title/files/file_path.h"
#include "title/files/file_stream.h"
#include "title/files/resource_loader.h"
#include "title/hero/controller_setup.h"
#include "title/hud/bean_counter.h"
#include "title/models/animation/pose_object.h"
#include "title/models/multi_part_model.h"
#include "title/models/multi_part_model_control.h"
#include "title/objects/named_object_properties.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/scene/typed_object.h"
#include "title/system/game_state.h"
#include "title/system/text_compare.h"

namespace title {

constexpr u32 model_count = 150;
constexpr u8 usual_rate = 30;

namespace {

/// A row of the image's table with its slot.
struct HeroModelFile {
    const HeroModelRow& row;
    HeroModelSlot& slot;

    bool is_for(u32 uses) const { return row.uses & uses; }
    bool is_loaded() const { return multi_part_model_is_ready(slot.model); }
    void release() const {
        multi_part_model_release(slot.model);
        slot.model = nullptr;
        slot.is_ready = false;
    }
};

/// Calls the visitor with each of the models.
template <class Visitor>
void for_each_model(Visitor visit) {
    for (u32 i = 0; i < model_count; ++i) {
        visit(HeroModelFile{hero_model_rows[i], hero_models[i]});
    }
}

/// The bit of the present level in HeroModelRow::levels.
u32 level_mask() {
    switch (*current_level) {
        case Level::day_0:
            return 0x1;
        case Level::day_1:
            return 0x2;
        case Level::night_0:
            return 0x8;
        default:
            return 0xFF;
    }
}

/// Notes what the animation of a model that has just been loaded needs.
void complete(const HeroModelFile& model) {
    constexpr Text first_frame_format{0x206254, "%s_f"};  // property of the hero that tells the first frame of a model
    const u32 name[] = {Ptr<const char>::of(model.row.name[0]).address};
    const std::string property = format_text(first_frame_format, Arguments{name});
    model.slot.is_ready = true;
    model.slot.rate = usual_rate;
    model.slot.first_frame = static_cast<u8>(named_object_number(*hero_actor, GuestText(property), 0));
    model.slot.last_frame = static_cast<u8>(anim_play_last_frame(model.slot.model->pose_animation) - 1);
}

void complete_loaded_models() {
    for_each_model([](const HeroModelFile& model) {
        if (model.slot.model && !model.slot.is_ready && model.is_loaded()) {
            complete(model);
        }
    });
}

/// The hero does not step over edges; only few of his models are loaded.
constexpr Text edge_guard_room_name{0x206234, "frame"};

/// Keeps the models of the present spells; a few rooms have no use for most others.
void select_models_for_room(auto is_room) {
    constexpr u32 few_uses = 0x1C003, spell_uses = 0x1F8, usual_uses = 0xFFFFFE03;
    constexpr Text few_models_room_name{0x20622C, "attic"};  // only few of the hero's models are loaded
    const bool has_few = is_room(edge_guard_room_name) || is_room(few_models_room_name);
    hero_animations_select(*hero_actor, (has_few ? few_uses : usual_uses) | (hero_animations_get_mask() & spell_uses));
}

/// The hero is in the room special_slide_room_name; read by movement_step_run.
constexpr Ptr<b8> special_slide_is_on{0x33E144};

void choose_ground_rules(auto is_room) {
    constexpr Text no_jump_room_name{0x205D28, "frame"};
    constexpr Number very_steep{0x2058D8, 1.2}, small_steps{0x204A38, 0.3};
    constexpr Number usual_steps{0x1FAC38, 0.1};

    constexpr Number usual_room_angle{0x206228, 0.8};          // radians, for steepest_ground
    constexpr Text special_slide_room_name{0x206248, "ramp"};  // sets special_slide_is_on
    *steepest_ground = usual_room_angle;
    *step_share = usual_steps;
    if (*current_level != Level::cutting_lesson &&
        (is_room(Text{0x206220, "steep1"}) || is_room(Text{0x2061FC, "steep room 2"}))) {
        *steepest_ground = very_steep;
        *step_share = small_steps;
    } else if (is_room(Text{0x2008A4, "slope 1"}) || is_room(Text{0x2008F8, "sub i"}) ||
               is_room(Text{0x205BB8, "slope3"})) {
        constexpr Number sloping_room_angle{0x2061F4, 1};  // radians, for steepest_ground in three rooms
        *steepest_ground = sloping_room_angle;
    }
    *special_slide_is_on = is_room(special_slide_room_name);
    *edge_guard_is_on = is_room(edge_guard_room_name);
    *jumps_are_allowed = !is_room(no_jump_room_name);
    *marked_tops_are_closed = true;
}

void enter_room(Ptr<SceneFrame> room) {
    constexpr Number bean_time{0x2017E8, 4};
    constexpr Text bean_room_name{0x2061E8, "shop"};  // the bean counter shows when the hero comes in
    const auto is_room = [room](Ptr<char> name) { return text_equals(room->name, name); };

    *hero_models_room = room;
    select_models_for_room(is_room);
    choose_ground_rules(is_room);
    *bean_counter_time = 0;
    if (is_room(bean_room_name)) {
        bean_counter_refresh();
        *bean_counter_time = bean_time;
    }
}

}  // namespace

GUEST_FUNCTION(sub_00096BE0, hero_animations_update);
void hero_animations_update() {
    complete_loaded_models();
    const Ptr<SceneFrame> room = *hero_actor ? scene_frame_parent((*hero_actor)->frame) : nullptr;
    if (room && room != *hero_models_room) {
        enter_room(room);
    }
}

GUEST_FUNCTION(sub_00096AE0, hero_animations_select);
void hero_animations_select(Ptr<ActorRecord> owner, u32 feature_mask) {
    const u32 level = level_mask();
    file_path_set_prefix(animation_folder);
    for_each_model([&](const HeroModelFile& model) {
        if (!model.is_for(feature_mask)) {
            model.release();
        } else if ((model.row.levels & level) && !model.slot.model) {
            model.slot.is_ready = false;
            model.slot.model = multi_part_model_create_for_object(owner, GuestText(model.row.name));
        }
    });
    file_path_set_prefix(empty_text);
}

GUEST_FUNCTION(sub_00096B90, hero_animations_ready);
bool hero_animations_ready(u32 feature_mask, bool allow_missing) {
    for (u32 i = 0; i < model_count; ++i) {
        const HeroModelFile model{hero_model_rows[i], hero_models[i]};
        if (model.is_for(feature_mask) && !(model.slot.model ? model.is_loaded() : allow_missing)) {
            return false;
        }
    }
    return true;
}

bool hero_animations_settled(u32 feature_mask) {
    bool are_loading = false;
    std::string missing;
    for_each_model([&](const HeroModelFile& model) {
        if (model.is_for(feature_mask) && model.slot.model && !model.is_loaded()) {
            are_loading |= model_is_loading(model.slot.model);
            missing += std::string(" ") + model.row.name;
        }
    });
    if (!are_loading && !missing.empty()) {
        std::fprintf(stderr, "[MODEL] the hero does without%s\n", missing.c_str());
    }
    return !are_loading;
}

GUEST_FUNCTION(sub_00096FC0, hero_animations_wait);
void hero_animations_wait(u32 feature_mask) {
    // What is still missing when the loader has nothing left to do has no file, or no parts.
    for (u32 missing_before = model_count + 1;;) {
        hero_animations_update();
        u32 missing = 0;
        for_each_model([&](const HeroModelFile& model) {
            missing += model.is_for(feature_mask) && model.slot.model && !model.is_loaded();
        });
        if (missing == 0 || missing >= missing_before) {
            return;
        }
        missing_before = missing;
        resource_queue_wait();
    }
}

GUEST_FUNCTION(sub_00096A60, hero_animations_get_mask);
u32 hero_animations_get_mask() {
    u32 mask = 0;
    for_each_model([&](const HeroModelFile& model) { mask |= model.slot.model ? model.row.uses : 0; });
    return mask;
}

GUEST_FUNCTION(sub_00096A90, hero_animations_clear);
void hero_animations_clear() {
    std::ranges::fill(hero_models, HeroModelSlot{});
    *hero_models_room = nullptr;
}

GUEST_FUNCTION(sub_00096AB0, hero_animations_release);
void hero_animations_release() {
    for_each_model([](const HeroModelFile& model) {
        model.release();
        model.slot = {};
    });
}

}  // namespace title
