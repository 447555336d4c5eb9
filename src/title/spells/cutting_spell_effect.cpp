// The cutting effect belongs to the level, which made it ready; here it is only lent.
#include "title/spells/cutting_spell_effect.h"

#include "title/actors/actor_record.h"
#include "title/effects/borrowed_effects.h"
#include "title/effects/commanded_effect.h"
#include "title/effects/effect_list.h"
#include "title/hud/focus_target.h"
#include "title/scene/scene_frame.h"
#include "title/spells/effect_spawn.h"
#include "title/spells/named_effects.h"
#include "title/spells/swept_hit_probe.h"
#include "title/system/current_play.h"

namespace title {

// Tests the line of a cut for hits and shows the level's cutting effect at the place found. After
// a reset, update looks the effect up by name; cast then borrows and starts it, and a later update
// gives it back once it is idle. The play flag and the stored parent link these calls: the parent
// is valid only while the flag is set.
constexpr Ptr<u32> cutting_spell_effect_plays{0x3470F4};
constexpr Ptr<Ptr<SceneFrame>> cutting_spell_effect_home{held<0x3470FC>};  // parent to which the effect returns

GUEST_FUNCTION(sub_000E4890, cutting_spell_effect_reset);
void cutting_spell_effect_reset() {
    *cutting_spell_effect_plays = 0;
    *cutting_spell_effect = nullptr;
    *cutting_spell_effect_home = nullptr;
}

/// The cut goes a little beyond what is in focus, or far ahead.
static Vec3 end_of_cut(const Mat4& source) {
    constexpr Number reach{0x20443C, 2000}, excess{0x205494, 1.2};
    const Vec3& start = source.translation();
    if (!*focus_object) {
        return start + source.axis(2) * reach;
    }
    // A target point 500 units away puts the end at 600, so the line passes through the target
    // instead of stopping at it.
    return start + (effect_target_point(*focus_object, *focus_marker_node, 0) - start) * excess;
}

/// Plays the effect at a place, a little before what it cuts.
static void play(const Vec3& place, const Vec3& direction) {
    constexpr Number gap{0x1FAC64, 12};
    Mat4 matrix = identity;
    // For a hit 500 units along the line the effect stands at 488.
    matrix.translation() = place - direction * gap;
    const Ptr<SceneFrame> home = effect_borrow(*cutting_spell_effect, matrix);
    // A second cast can come while the effect is still borrowed. What effect_borrow returns then
    // is not its original parent, so the first one is kept.
    if (!*cutting_spell_effect_plays) {
        *cutting_spell_effect_home = home;
    }
    effect_object_command(*cutting_spell_effect, EffectCommand::start, 1);
    *cutting_spell_effect_plays = 1;
}

GUEST_FUNCTION(sub_000E48B0, cutting_spell_effect_cast);
void cutting_spell_effect_cast(Ptr<SceneFrame> caster, const Mat4* offset) {
    constexpr u32 mode = 1;
    // The offset is applied in the caster's own space, then carried into the world.
    const Mat4 source = offset ? *offset * scene_frame_world(caster) : scene_frame_world(caster);
    const Vec3 start = source.translation(), end = end_of_cut(source);
    *strike_aiming_actor = *aiming_actor;
    Vec4 place{};
    // The probe comes first, so the cut is tested even while the effect has not been found.
    if (swept_hit_probe_run(caster, start, end, &place, mode) && *cutting_spell_effect) {
        play(place.xyz(), normalised(end - start));
    }
}

GUEST_FUNCTION(sub_000E4C50, cutting_spell_effect_update);
void cutting_spell_effect_update() {
    // Tried again at every update until the level has the effect; the cleared flag keeps the code
    // below from using a null one.
    if (!*cutting_spell_effect) {
        *cutting_spell_effect = named_effect_find_frame(Text{0x20A7BC, "cut"}).as<EffectObject>();
        *cutting_spell_effect_plays = 0;
    }
    if (*cutting_spell_effect_plays && effect_object_get_state(*cutting_spell_effect) == EffectState::idle) {
        effect_give_back(*cutting_spell_effect, *cutting_spell_effect_home);
        *cutting_spell_effect_plays = 0;
    }
}

}  // namespace title
