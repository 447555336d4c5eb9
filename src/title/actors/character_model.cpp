// The models of characters: where their files lie, and how they play.
#include "title/actors/character_model.h"

#include <algorithm>
#include <string>
#include <vector>

#include "guest/format.h"
#include "title/actors/action_record.h"
#include "title/actors/actor_record.h"
#include "title/actors/character_model_pool.h"
#include "title/actors/hero_bearing.h"
#include "title/camera/camera_bounds.h"
#include "title/files/file_path.h"
#include "title/maths/random_numbers.h"
#include "title/models/animation/anim_play_record.h"
#include "title/models/animation/pose_object.h"
#include "title/models/multi_part_model.h"
#include "title/models/multi_part_model_control.h"
#include "title/objects/named_object_properties.h"
#include "title/objects/named_objects.h"
#include "title/scene/typed_object.h"

namespace title {

// Fills model slots from a character's files, plays them and tells how long they last. The slots
// of a set are shared by the character's actions through action.models, while the idle model sits
// in the action itself and is swapped for random variants. File names grow from the object's
// "model" property, so a character without it gets empty slots. Playing and measuring accept an
// empty slot, so callers need not test for a file first.
const CharacterModelSlot& character_model(const ActionRecord& action, CharacterModel which) {
    static constexpr CharacterModelSlot none{};
    // The fallback is static, so the returned reference stays valid after the call.
    return action.models ? action.models->slots[which] : none;
}

void character_model_play(const CharacterModelSlot& slot, PlayMode mode, f32 blend) {
    character_model_play(slot, mode, blend, slot.rate);
}

/// The character to whose set a slot belongs; null for others, which classes keep in their own records.
static Ptr<ActorRecord> owner_of(const CharacterModelSlot& slot) {
    // Compares addresses, not contents, so the slot itself must be passed: a copy belongs to no
    // set, and neither does an action's idle_model.
    for (const CharacterModelSet& set : items(*character_model_sets, character_model_set_limit)) {
        if (&slot >= std::begin(set.slots) && &slot < std::end(set.slots)) {
            return set.owner;
        }
    }
    return nullptr;
}

void character_model_play(const CharacterModelSlot& slot, PlayMode mode, f32 blend, f32 rate) {
    // With an empty slot, only a play-once request goes on to look for the owner; a loop changes
    // nothing.
    if (slot.model) {
        multi_part_model_play_whole(slot.model, mode, rate, blend);
    } else if (const Ptr<ActorRecord> owner = mode == PlayMode::once ? owner_of(slot) : nullptr) {
        owner->models.last_played = nullptr;  // who waits for its end must not wait for that of a loop before it
    }
}

f32 character_model_duration(const CharacterModelSlot& slot) {
    const Ptr<PoseAnimation> animation = slot.model ? slot.model->pose_animation : nullptr;
    // A last frame of 60 at rate 30 gives 2 seconds. Testing the rate also keeps a property of 0
    // from becoming a divisor.
    return animation && slot.rate ? static_cast<f32>(f64{anim_play_last_frame(animation)} / slot.rate) : 1;
}

namespace {

/// What the names of a character's model files begin with, and that of their folder; empty without such a property.
std::string base_name(Ptr<ActorRecord> character) {
    constexpr Text models_property{0x1FBED8, "model"};
    const Ptr<char> name = named_object_text(character, models_property);
    return name ? name.get() : "";
}

// Takes a name without folder or ending; both callers set up a FileFolder for the character's
// folder first and keep it through the check.
bool is_on_disc(const std::string& file) {
    return file_path_exists(GuestText(file + stored_animation_ending.get()));
}

/// The numbers of the idle animations that have files.
std::vector<s32> find_variants(Ptr<ActorRecord> character) {
    constexpr s32 most_variants = 5;
    const std::string base = base_name(character);
    const GuestText name(base), path = character_model_folder(character);
    const FileFolder folder(path);
    std::vector<s32> variants;
    // Gaps are allowed: with files for 1 and 3 the result is {1, 3}. Without a base name no file
    // is looked for.
    for (s32 number = 1; !base.empty() && number <= most_variants; ++number) {
        constexpr Text variant_file_format{0x2070B8, "%svar%d"};  // base name and number; the ending follows
        if (is_on_disc(format_message(variant_file_format, {Ptr<char>(name), number}))) {
            variants.push_back(number);
        }
    }
    return variants;
}

bool hero_is_near(const Vec3& place) {
    constexpr Number range_squared{0x1FBE6C, 10000};
    Vec3 hero{};
    hero_bearing_point(hero);
    // The limit is a squared distance, so 10000 means 100 units, and exactly 100 still counts as
    // near.
    return !(distance_squared(place, hero) > range_squared);
}

}  // namespace

GuestText character_model_folder(Ptr<ActorRecord> character) {
    return GuestText(model_folder.get() + base_name(character) + folder_separator.get());
}

GUEST_FUNCTION(sub_000B02C0, character_model_fill_slot);
// Overwrites slot.model without releasing it, so a model already in the slot must be released
// before the call, as character_model_attach_variant does.
void character_model_fill_slot(Ptr<ActorRecord> character, CharacterModelSlot& slot, Ptr<char> suffix) {
    constexpr f32 usual_rate = 30;
    const std::string base = base_name(character);
    const GuestText path = character_model_folder(character),
                    rate_property(suffix.get() + std::string(rate_suffix.get()));
    const FileFolder folder(path);
    slot.model = nullptr;
    slot.rate = 1;
    if (!base.empty() && is_on_disc(base + suffix.get())) {
        slot.model = multi_part_model_create_for_object(character, suffix);
        // For the suffix "walk" the rate comes from the property "walkfps". Fractions are cut off,
        // so 29.97 becomes 29.
        slot.rate = static_cast<u16>(static_cast<s64>(named_object_number(character, rate_property, usual_rate)));
    }
}

GUEST_FUNCTION(sub_000B04A0, character_model_all_loaded);
bool character_model_all_loaded(Ptr<ActorRecord> character, ActionRecord& action) {
    if (character->class_number == 0 || character->class_number == 44) {
        return true;  // these never wait
    }
    // An action that got no set because all were taken also has null here, so any other kind
    // counts as not loaded as long as that lasts.
    if (!action.models) {
        return action.kind == ActionKind::single_path_walk;  // it needs none
    }
    // Empty slots count as loaded; otherwise a character that lacks even one of the files would
    // wait forever.
    return std::ranges::all_of(action.models->slots, [](const CharacterModelSlot& slot) {
        return !slot.model || multi_part_model_is_ready(slot.model);
    });
}

constexpr Ptr<s32> idle_model_count{0x356534};  // idle models that are loaded; drifts, nothing reads it

GUEST_FUNCTION(sub_000B0D70, character_model_attach_variant);
void character_model_attach_variant(Ptr<ActorRecord> character, Ptr<ActionRecord> action) {
    constexpr Text variant_suffix_format{0x2070B0, "var%d"};  // suffix of an idle model with its number from 1
    Ptr<MultiPartModel>& model = action->idle_model.model;
    // A model that is still loading is left alone, so repeated calls cannot replace it before it
    // is ready. An active camera_side_is_active stands in for a near hero.
    if ((!hero_is_near(action->position) && !*camera_side_is_active) || (model && !multi_part_model_is_ready(model))) {
        return;
    }
    const std::vector<s32> variants = find_variants(character);
    if (variants.empty()) {
        return;
    }
    // The list is not empty here, so the remainder is defined. With variants {1, 3} a random 7
    // gives index 1, hence number 3 and the suffix "var3".
    const s32 number = variants[random_u32() % variants.size()];
    // Released only now that a variant is known to exist, so a character without variant files
    // keeps its present model. It must go before the slot is filled, which would lose the pointer.
    multi_part_model_release(model);
    model = nullptr;
    character_model_fill_slot(character, action->idle_model,
                              GuestText(format_message(variant_suffix_format, {number})));
    if (model) {
        ++*idle_model_count;
    }
}

GUEST_FUNCTION(sub_000B0290, character_model_release_body);
void character_model_release_body(Ptr<ActorRecord>, ActionRecord& action) {
    // A reference into the slot: clearing it makes a second call do nothing instead of releasing
    // the same model twice.
    if (Ptr<MultiPartModel>& model = action.idle_model.model) {
        multi_part_model_release(model);
        model = nullptr;
        --*idle_model_count;
    }
}

}  // namespace title
