// The sound chip without the sound library: a tone from a voice that the title describes itself, in its memory and in
// the chip's registers. The chip interrupts the title when the tone has ended. tools/check-recording listens.
#include "checks.h"

// Prepares a block of memory with a triangle wave, points the chip's registers to it, describes
// one voice by commands and switches it on. The interrupt handler counts the end of the tone in
// tones_ended, for which check_sound_chip waits. Then it takes everything down in reverse:
// handler, engine, memory.
enum { RATE = 48000, TONE = 800, TONE_SAMPLES = 12000, PAGE = 4096 };

// Registers
enum {
    STATUS = 0x1000,  // writing a 1 clears the bit
    INTERRUPTS = 0x1004,
    FRONT_END = 0x1100,
    NOTIFIERS = 0x115C,
    ENGINE = 0x2000,
    VOICES = 0x202C,
    BUFFER_PAGES = 0x2030,
    FIRST_LIST = 0x2054,
};
enum { NOTIFIED = 0x60, ANY_INTERRUPT = 1, ENGINE_RUNS = 8, NO_VOICE = 0xFFFF };

// Commands, which are written like registers
enum {
    COMMANDS = 0x20000,
    INSERT_AT = COMMANDS + 0x120,
    VOICE_ON = COMMANDS + 0x124,
    CHOOSE_VOICE = COMMANDS + 0x2F8,
    SET_OUTPUTS = COMMANDS + 0x300,
    SET_FORMAT = COMMANDS + 0x304,
    SET_VOLUMES = COMMANDS + 0x360,  // three words
    SET_BUFFER = COMMANDS + 0x3A0,
    SET_END = COMMANDS + 0x3DC,
    CHOOSE_PAGE = COMMANDS + 0x804,
    SET_PAGE = COMMANDS + 0x808,
};
enum { VOICE = 70, AT_TOP_OF_FIRST_LIST = 1 << 16, SIGNED_16 = 1 << 28 | 1 << 30, LEFT_AND_RIGHT = 0 | 1 << 5 };

// Everything that the chip reads lies in memory without gaps.
typedef struct {
    u8 voices[256][128];
    u8 notifiers[32 + 256 * 64];
    u32 pages[16][2];
    s16 tone[TONE_SAMPLES];
} ChipMemory;

// Volatile, because each read and write must really reach the chip, in the order of the code.
static volatile u32* chip_register(u32 offset) {
    return (volatile u32*)(0xFE800000 + offset);
}

static volatile s32 tones_ended;

static STDCALL u32 on_chip_interrupt(Interrupt* interrupt, void* context) {
    (void)interrupt;
    // Writing back just what was read clears the bits seen here. One that is set in between stays
    // for the next interrupt.
    const u32 status = *chip_register(STATUS);
    *chip_register(STATUS) = status;
    if (status & NOTIFIED) {
        ++*(volatile s32*)context;
    }
    return status != 0;
}

static void describe_voice(ChipMemory* memory) {
    for (s32 i = 0; i < TONE_SAMPLES; ++i) {
        // A period has 48000 / 800 = 60 samples: sample 0 is -12000, sample 30 is 12000. The whole
        // tone lasts a quarter of a second.
        const s32 time = i * TONE % RATE;
        memory->tone[i] = (s16)((time < RATE / 2 ? time : RATE - time) - RATE / 4);
    }
    const u32 tone = (u32)memory->tone & 0x3FFFFFF;  // the chip knows physical addresses
    // The tone has 24000 bytes and may begin anywhere in a page, so it can touch seven pages, 0 to
    // 6. The table has room for 16.
    for (u32 page = 0; page <= sizeof(memory->tone) / PAGE + 1; ++page) {
        *chip_register(CHOOSE_PAGE) = page;
        *chip_register(SET_PAGE) = tone + page * PAGE;
    }
    *chip_register(CHOOSE_VOICE) = VOICE;
    *chip_register(SET_OUTPUTS) = LEFT_AND_RIGHT;
    *chip_register(SET_FORMAT) = SIGNED_16;
    *chip_register(SET_VOLUMES) = 0x000F000F;
    *chip_register(SET_VOLUMES + 4) = *chip_register(SET_VOLUMES + 8) = 0xFFFFFFFF;  // silent
    *chip_register(SET_BUFFER) = tone % PAGE;
    *chip_register(SET_END) = TONE_SAMPLES - 1;
}

void check_sound_chip(void) {
    // Contiguous, since the chip does not go through the processor's page tables.
    ChipMemory* const memory = MmAllocateContiguousMemory(sizeof(ChipMemory));
    *chip_register(VOICES) = (u32)memory->voices;
    *chip_register(NOTIFIERS) = (u32)memory->notifiers;
    *chip_register(BUFFER_PAGES) = (u32)memory->pages;
    // The lists start empty, so the chip finds no voice before VOICE_ON.
    for (u32 list = 0; list < 3; ++list) {
        *chip_register(FIRST_LIST + 12 * list) = NO_VOICE;
    }
    describe_voice(memory);

    enum { SOUND_LINE = 5 };
    static Interrupt interrupt;
    u8 level;
    const u32 vector = HalGetInterruptVector(SOUND_LINE, &level);
    KeInitializeInterrupt(&interrupt, on_chip_interrupt, (void*)&tones_ended, vector, level, 0, 0);
    // The handler is in place before the chip may interrupt and before the voice starts, so the
    // end of the tone cannot be missed.
    CHECK(KeConnectInterrupt(&interrupt));
    *chip_register(INTERRUPTS) = NOTIFIED | ANY_INTERRUPT;
    *chip_register(FRONT_END) = 0;
    *chip_register(ENGINE) = ENGINE_RUNS;
    *chip_register(INSERT_AT) = AT_TOP_OF_FIRST_LIST;
    *chip_register(VOICE_ON) = VOICE;

    const s64 moment = -10 * 10000;  // 10 ms from now
    // Waits for about 10 seconds at most.
    for (s32 patience = 1000; tones_ended == 0 && patience > 0; --patience) {
        KeDelayExecutionThread(0, 0, &moment);
    }
    CHECK(tones_ended == 1);
    // The chip has also noted the end in memory, in the entry of voice 70: byte 32 + 70 x 64 + 15
    // = 4527.
    CHECK(memory->notifiers[32 + VOICE * 64 + 15] == 1);
    // The engine works on this memory, so it must stand still before the memory is freed.
    CHECK(KeDisconnectInterrupt(&interrupt));
    *chip_register(ENGINE) = 0;
    MmFreeContiguousMemory(memory);
}
