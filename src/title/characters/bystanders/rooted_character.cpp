// A character who never walks. What he does, only the game's own code knows.
#include "title/characters/bystanders/rooted_character.h"

#include "title/actors/actor_record.h"
#include "title/characters/character_states.h"
#include "title/objects/named_object_parts.h"
#include "title/objects/named_object_properties.h"
#include "title/objects/named_objects.h"

namespace title {

// Fills a character's record once and hands it back. The numbers come from the character's named
// properties, each with a fallback, while the starting position and the effect's frame are set
// only where the character has the matching property or part. Release passes the same record type
// to character_state_end, so the two must stay in step.
GUEST_FUNCTION(sub_000744C0, rooted_character_create);
void rooted_character_create(Ptr<ActorRecord> character) {
    constexpr Number start_value{0x1FAC10, 50};
    constexpr Text glow_suffix{0x201BA8, "spark"}, place_property{0x1FC0A0, "point place"};
    constexpr Text rooted_character_property{0x205550, "class 3"};  // a number, else 3; its use is not known
    const auto self = character_state_begin<RootedCharacter>(character, nullptr);
    if (!self) {
        return;
    }
    self->property = named_object_number(character, rooted_character_property, 3);
    constexpr Number usual_damage{0x1FABE4, 0.2};
    self->damage = named_object_number(character, damage_property, usual_damage);
    // Unlike its two neighbours this value has no property: it is 50 for every such character.
    self->unknown_708 = static_cast<f32>(start_value);
    // Without the property the position stays as character_state_begin left it.
    if (const auto position = named_object_get_property(character, place_property).as<Vec3>()) {
        self->action.position = *position;
    }
    if (const Ptr<NamedObject> part = named_object_find_part(character, glow_suffix)) {
        self->effect_frame = part->frame;
    }
}

GUEST_FUNCTION(sub_000749E0, rooted_character_release);
void rooted_character_release(Ptr<ActorRecord> character) {
    character_state_end<RootedCharacter>(character);
}

}  // namespace title
