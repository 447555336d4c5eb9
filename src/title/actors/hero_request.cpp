// Tells the hero what others do to him.
#include "title/actors/hero_request.h"

#include "title/actors/actor_hold.h"
#include "title/actors/actor_record.h"
#include "title/objects/named_objects.h"
#include "title/system/game_state.h"

namespace title {

GUEST_FUNCTION(sub_000A5590, hero_request_post);
void hero_request_post(const Vec3& vector, Ptr<ActorRecord> target, u32 value) {
    constexpr Number damage{0x1FAC38, 0.1};
    // The null test comes first because a null target would equal a null hero. A busy hero keeps
    // the message he has.
    if (target && target == *hero_actor && !actor_is_busy(target)) {
        ActorMessage& message = target->message;
        message.place = vector;
        // The number is taken as the address of the actor that sends the request.
        message.source = Ptr<ActorRecord>{value};
        message.damage = static_cast<f32>(damage);
        message.is_pending = true;
    }
}

void hero_request_hit(const Vec3& place, Ptr<NamedObject> source, f32 damage) {
    ActorMessage& message = (*hero_actor)->message;
    if (!message.is_held) {
        // The whole message is replaced, so fields not named here return to their defaults,
        // whereas hero_request_post sets just four fields.
        message = {.place = place, .source = source.as<ActorRecord>(), .is_pending = true, .damage = damage};
    }
}

}  // namespace title
