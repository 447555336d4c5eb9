// Music changes from one piece to another, and the horn of the boat gets louder as it comes near. tools/check-recording
// listens.
#include "music.h"

#include "checks.h"
#include "title_functions.h"

static struct {
    SceneFrame* ear;
    SoundEmitter* horn;
    s32 pieces[2];  // of music
} music;

static void put_horn(f32 distance) {
    const Mat4 place = {{{1, 0, 0, 0}, {0, 1, 0, 0}, {0, 0, 1, 0}, {0, 0, distance, 1}}};
    scene_frame_set_local_matrix(&music.horn->frame, &place);
}

void music_create(void) {
    sound_emitter_register();
    sound_stream_worker_start();
    music_track_list_create();
    music.pieces[0] = music_track_add("harbour.wav", STREAMED_MUSIC);
    music.pieces[1] = music_track_add("voyage.wav", STREAMED_MUSIC);
    CHECK(music.pieces[0] == 0 && music.pieces[1] == 1);

    const f32 audible = 9;
    const SoundDefinition horn = {"sounds\\horn.wav", 1, 4, audible};
    music.ear = scene_frame_create("ear", plain_node_type, sizeof(SceneFrame));
    music.horn = sound_emitter_create("horn");
    sound_emitter_attach(music.horn, 0, &horn);
    put_horn(audible);
    sound_emitter_start(music.horn, 1);
    CHECK(sound_emitter_get_status(music.horn) == SOUND_PLAYS);
}

void music_update(int is_voyage, f32 boat_distance) {
    const f32 tenths_to_fade = 5;
    music_track_switch(music.pieces[is_voyage], tenths_to_fade);
    music_cue_update();
    put_horn(boat_distance);
    sound_emitter_update_all(music.ear);
    sound_voice_update_all();
    sound_stream_worker_wake();  // in a game each vertical blank does it
}

void music_destroy(void) {
    scene_frame_destroy(&music.horn->frame);
    scene_frame_destroy(music.ear);
    music_track_list_destroy();
    sound_stream_wait_for_releases();
}
