// Lets a character strike the hero with a part of its body.
//
// The game runs its own code for this: what stands here is for other titles.
#include "title/actors/actor_strike.h"

#include "guest/substitute.h"
#include "title/actors/actor_record.h"
#include "title/actors/hero_request.h"
#include "title/characters/character_states.h"
#include "title/collision/oriented_box_overlap.h"
#include "title/objects/named_object_properties.h"
#include "title/system/game_state.h"

namespace title {

constexpr Ptr<Vec3> strike_half_extents{0x331B70};  // of the volume that last struck at the hero

static bool strike(Ptr<ActorRecord> character, const Mat4& place, Ptr<char> name) {
    constexpr Number usual_damage{0x1FAC38, 0.1};
    const Ptr<ActorRecord> hero = *hero_actor;
    const Ptr<VolumeDef> volume = named_object_find_volume(character, name);
    if (!volume || !hero || !hero->frame) {
        return false;
    }
    *strike_half_extents = volume_half_extents(*volume);
    const Mat4 struck = volume_place(*volume) * place;
    if (!oriented_box_overlap_test(hero->volume.half_extents, struck * rigid_inverse(actor_body_place(*hero)),
                                   *strike_half_extents)) {
        return false;
    }
    hero_request_hit(struck.translation(), character, named_object_number(character, damage_property, usual_damage));
    return true;
}
GUEST_SUBSTITUTE(sub_00056E40, strike);

}  // namespace title
