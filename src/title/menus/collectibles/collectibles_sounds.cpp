// Each sound has one voice.
#include "title/menus/collectibles/collectibles_sounds.h"

#include "title/menus/collectibles/collectibles_screen_resources.h"
#include "title/sound/sound_voice.h"

namespace title {

// Stops the voice of the sound before playing it, so that a sound still heard starts again;
// without a voice nothing happens.
void collectibles_sound_play(CollectiblesSound sound) {
    if (const Ptr<SoundVoice> voice = collectibles_sounds[sound].voice) {
        sound_voice_stop(voice);
        sound_voice_play(voice, 0);
    }
}

}  // namespace title
