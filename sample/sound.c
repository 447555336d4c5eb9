// Sound: a top hums its way once round the listener, while a melody comes in packets. tools/check-recording listens.
#include "sound.h"

#include "checks.h"

// Plays a looping buffer that is moved in small steps, and a stream that gets one note per packet.
// check_sound drives both: it fills packets while fewer than PACKETS are under way, and
// dsound_callbacks_run lets note_played count the finished ones. When all is stopped and released,
// has_ended tells the picture loop that music may begin.
enum { RATE = 48000, HUM_FRAMES = 400, NOTE_FRAMES = 9600, NOTE_COUNT = 4, PACKETS = 2 };

static const WaveFormat mono = {1, 1, RATE, 2 * RATE, 2, 16, 0, 0};
static const s32 melody[NOTE_COUNT] = {500, 600, 750, 1000};  // Hz

// A wave that goes up and down between -height and height in straight lines; `time` in RATE parts of a period.
static s32 triangle(s32 time, s32 height) {
    // Time 0 gives 0, 12000 gives height and 36000 gives -height. `time` must not be negative, and
    // 12000 x height must fit 32 bits.
    const s32 quarter = RATE / 4, part = (time + quarter) % RATE;  // from the lowest point on
    return (part < 2 * quarter ? part - quarter : 3 * quarter - part) * height / quarter;
}

static void* start_top(void* device) {
    static s16 hum[HUM_FRAMES];  // one period of 120 Hz
    for (s32 i = 0; i < HUM_FRAMES; ++i) {
        hum[i] = (s16)triangle(i * (RATE / HUM_FRAMES), 8000);
    }
    const SoundBufferDescription description = {
        sizeof(description), SOUND_IS_3D | SOUND_HAS_NO_HEADROOM, 0, &mono, 0, 0};
    void* top = 0;
    CHECK(dsound_buffer_create(device, &description, &top, 0) == 0);
    CHECK(dsound_buffer_set_data(top, hum, sizeof(hum)) == 0);
    CHECK(dsound_buffer_play(top, 0, 0, PLAY_IN_A_LOOP) == 0);
    return top;
}

static s32 notes_queued, notes_played;
static volatile int has_ended;

static void queue_note(SoundStream* stream) {
    // Note 2 reuses the memory of note 0, which is free by then because check_sound never has more
    // than two notes under way.
    static s16 packets[PACKETS][NOTE_FRAMES];
    s16* const frames = packets[notes_queued % PACKETS];
    for (s32 i = 0; i < NOTE_FRAMES; ++i) {
        // Each note lasts 0.2 s and fades from 8000 to 1.
        frames[i] = (s16)triangle(melody[notes_queued] * i, 8000 - 8000 * i / NOTE_FRAMES);
    }
    // The note's number travels as the packet's context, by which note_played checks the order.
    const StreamPacket packet = {frames, sizeof(packets[0]), 0, 0, (void*)notes_queued};
    CHECK(stream->methods->queue_packet(stream, &packet, 0) == 0);
    ++notes_queued;
}

static STDCALL void note_played(void* context, void* note, u32 status) {
    CHECK(context == melody && (s32)note == notes_played && status == 0);
    ++notes_played;
}

void check_sound(void) {
    void* device = 0;
    CHECK(dsound_create(0, &device, 0) == 0);
    void* const top = start_top(device);
    const SoundStreamDescription description = {SOUND_HAS_NO_HEADROOM, PACKETS, &mono, note_played, (void*)melody, 0};
    SoundStream* stream = 0;
    CHECK(dsound_stream_create(&description, &stream) == 0);

    const s64 moment = -10 * 10000;  // 10 ms from now
    const s32 round = 80, patience = 1000;
    // Always makes the full round, then waits for missing notes, up to 1000 steps in all.
    for (s32 step = 0; step < round || (notes_played < NOTE_COUNT && step < patience); ++step) {
        // x and z are a quarter period apart: step 0 is at (0, 4), step 20 at (4, 0).
        const s32 turn = step * (RATE / round);
        dsound_buffer_set_position(top, triangle(turn, 400) * 0.01f, 0, triangle(turn + RATE / 4, 400) * 0.01f, 1);
        while (notes_queued < NOTE_COUNT && notes_queued - notes_played < PACKETS) {
            queue_note(stream);
        }
        KeDelayExecutionThread(0, 0, &moment);
        dsound_callbacks_run();
    }
    CHECK(notes_played == NOTE_COUNT);
    CHECK(stream->methods->mark_end(stream) == 0);
    CHECK(dsound_buffer_stop(top) == 0);
    CHECK(dsound_buffer_release(top) == 0);
    CHECK(stream->methods->release(stream) == 0);
    has_ended = 1;
}

int melody_has_ended(void) {
    return has_ended;
}
