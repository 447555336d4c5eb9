// The scenes run in modules of their own.
#include "title/script/commands/script_staged_scenes.h"

#include "title/actors/actor_record.h"
#include "title/creatures/card_handover.h"
#include "title/creatures/opponents/beam_opponent_parts.h"
#include "title/objects/borrowed_objects.h"
#include "title/objects/duel_scenery.h"

namespace title {

SCRIPT_COMMAND(sub_0004D090, script_borrowed_objects_run);
bool script_borrowed_objects_run(OrNone<ActorRecord> first, OrNone<ActorRecord> second, OrNone<ActorRecord> third) {
    enum State : u32 { idle = 0, running = 1, ended = 2 };
    if (*borrowing_state == idle) {
        borrowed_objects_start(first, second, third);
        *borrowing_state = running;
    } else if (*borrowing_state == ended) {
        *borrowing_state = idle;
        return true;
    }
    return false;
}

SCRIPT_COMMAND(sub_0004D000, script_card_handover_wait);
bool script_card_handover_wait() {
    if (*handover_state == CardHandoverState::waiting) {
        card_handover_start();
    }
    return *handover_state >= CardHandoverState::over;
}

SCRIPT_COMMAND(sub_0004CF00, script_beam_opponent_renew_parts);
void script_beam_opponent_renew_parts() {
    beam_opponent_renew_parts();
}

SCRIPT_COMMAND(sub_0004C760, script_duel_scenery_change);
void script_duel_scenery_change() {
    duel_scenery_show_second();
}

}  // namespace title
