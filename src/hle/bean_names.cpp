// Leaves out the line that tells the kind of a picked-up bean, if the player wants that.
#include "app/settings.h"
#include "title/sound/speech.h"

namespace title {

/// How the game's own code has a line spoken.
static void speak_for_original(Ptr<ActorRecord> speaker, Ptr<char> key) {
    constexpr u32 behind_bean_line = 0x41E8B;  // in item_award
    const u32 caller = *guest::host<const u32>(g_esp);
    if (caller != behind_bean_line || vexa_BeanNames()) {
        speech_speak_unhooked(speaker, key);
    }
}

GUEST_BIND_THROUGH(sub_0004F6B0, speech_speak, speak_for_original, Cdecl)
void speech_speak(Ptr<ActorRecord> speaker, Ptr<char> key) {
    speech_speak_unhooked(speaker, key);
}

}  // namespace title
