// What keeps an actor busy: a message that waits, and a hold that runs for some time.
#include "title/actors/actor_hold.h"

#include "title/actors/actor_record.h"

namespace title {

GUEST_FUNCTION(sub_00056B40, actor_is_busy);
bool actor_is_busy(Ptr<ActorRecord> actor) {
    return actor->message.is_held || actor->message.is_pending;
}

GUEST_FUNCTION(sub_00056E10, actor_hold_start);
Ptr<u8> actor_hold_start(ActorMessage& message, f32 seconds, u8 first, u8 second) {
    message.is_held = true;
    message.hold_time = seconds;
    return actor_hold_mark_started(Ptr<u8>::of(message.hold_mark[0]), first, second);
}

GUEST_FUNCTION(sub_00140640, actor_hold_mark_started);
Ptr<u8> actor_hold_mark_started(Ptr<u8> mark, u8 first, u8 second) {
    mark[0] = first;
    mark[1] = second;
    mark[2] = 0;
    mark[3] = 3;
    return mark;
}

GUEST_FUNCTION(sub_00140660, actor_hold_mark_ended);
Ptr<u8> actor_hold_mark_ended(Ptr<u8> mark) {
    mark[3] |= 4;
    return mark;
}

}  // namespace title
