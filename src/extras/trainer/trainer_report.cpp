// Everything here looks at the game while it runs: what it finds need not fit together.
#include "extras/trainer/trainer_report.h"

#include <fcntl.h>
#include <unistd.h>

#include <algorithm>
#include <atomic>
#include <cerrno>
#include <chrono>
#include <cstdio>
#include <cstring>
#include <ctime>
#include <filesystem>
#include <iterator>
#include <memory>
#include <thread>

#include "extras/checked_reads.h"
#include "extras/trainer/creature_watch.h"
#include "extras/trainer/trainer_block.h"
#include "gpu/plain_frame.h"
#include "guest/memory.h"
#include "hle/input/xinput_calls.h"
#include "runtime/stack_dump.h"
#include "title/actors/actor_record.h"
#include "title/scene/scene_frame.h"
#include "title/system/game_state.h"
#include "title/system/player_progress.h"

namespace extras {
namespace {

using namespace std::chrono_literals;
using namespace title;

using File = std::unique_ptr<std::FILE, int (*)(std::FILE*)>;

void write_time(std::FILE* file) {
    const std::time_t now = std::time(nullptr);
    std::tm local{};
    localtime_r(&now, &local);
    const std::chrono::duration<f64> since_boot = std::chrono::steady_clock::now().time_since_epoch();
    std::fprintf(file, "time %04u-%02u-%02u %02u:%02u:%02u, %.1f s since boot\n", local.tm_year + 1900,
                 local.tm_mon + 1, local.tm_mday, local.tm_hour, local.tm_min, local.tm_sec, since_boot.count());
}

void write_hero(std::FILE* file) {
    // An address that fails the check is still printed raw below, but nothing is read through it
    // and the line ends there.
    const Ptr<ActorRecord> hero = checked(*hero_actor);
    std::fprintf(file, "player entity [0x3565B0] %08X", hero_actor->address);
    if (hero) {
        const Ptr<SceneFrame> frame = checked(hero->frame);
        std::fprintf(file, " name '%s' object %08X controller %08X", checked_name(hero, 15).c_str(),
                     hero->frame.address, hero->controller.address);
        if (frame) {
            const Vec3 place = frame->world().translation();
            std::fprintf(file, " position %.2f %.2f %.2f", place.x, place.y, place.z);
        }
    }
    std::fputc('\n', file);
}

// Health, beans and spells are read from the progress now, but the card counts come from the
// block, as the hero's last frame left them. The two can therefore differ by a frame.
void write_progress(std::FILE* file, const TrainerBlock& block) {
    const ProgressBlock& progress = *player_progress;
    std::fprintf(file, "level word [0x329E6E] %d\n", progress.return_level);
    std::fprintf(file, "health %.1f / %.1f, beans %d / %d, cards %u (trainer gave %u)\n", progress.health,
                 progress.maximum_health, progress.bean_count, progress.bean_capacity, block.card_count,
                 block.given_card_count);
    std::fprintf(file, "spell buttons %u %u %u\ninventory slots", progress.spell_buttons[0], progress.spell_buttons[1],
                 progress.spell_buttons[2]);
    for (const s16 entry : progress.inventory) {
        std::fprintf(file, " %d", entry);
    }
    std::fputc('\n', file);
}

void write_pad(std::FILE* file) {
    const app::PadState pad = hle::xinput_last_state();
    std::fprintf(file, "pad buttons %04X analog", pad.buttons);
    for (const u8 value : pad.analog) {
        std::fprintf(file, " %u", value);
    }
    std::fprintf(file, " sticks %d %d %d %d\n", pad.left.x, pad.left.y, pad.right.x, pad.right.y);
}

void write_state(const std::string& path, const TrainerBlock& block) {
    // Closes itself on every way out. When the file cannot be opened, the report simply goes
    // without it.
    const File file(std::fopen(path.c_str(), "w"), std::fclose);
    if (!file) {
        return;
    }
    write_time(file.get());
    std::fprintf(file.get(), "guest -> host offset %+lld\n", static_cast<long long>(guest::base));
    // The address noted in the hero's last frame; write_hero prints the current one, so a
    // difference shows that the hero has changed since.
    std::fprintf(file.get(), "Corvel's updates %u (last player %08X)%s\n", block.hero_updates, block.hero,
                 block.is_flying ? ", noclip" : "");
    write_hero(file.get());
    write_progress(file.get(), block);
    write_pad(file.get());
    std::fprintf(file.get(), "trainer: noclip %u god %u insta-kill %u undo kept %d, level now %u (%d watched)\n",
                 block.noclip, block.god, block.insta_kill, block.can_undo, u32{*current_level},
                 watched_creature_count());
}

/// The folder that the tool has written, which may lack its end.
std::string requested_folder(const TrainerBlock& block) {
    // The last byte is never looked at. Without a zero among the first 259 bytes, all 259 are
    // taken and the search stays inside the array.
    constexpr std::size_t longest = sizeof(block.report_folder) - 1;
    const char* const begin = block.report_folder;
    return {begin, std::find(begin, begin + longest, '\0')};
}

// Runs on its own thread for as long as the process lives, looking every 100 ms. The request is
// read once: if it goes from 4 to 5 while report 4 is being written, report_done becomes 4 and the
// next pass answers 5. Requests that follow each other faster than that share one report.
void answer_requests(TrainerBlock& block) {
    for (;; std::this_thread::sleep_for(100ms)) {
        if (const u32 request = block.report_request; request != block.report_done) {
            report_write(requested_folder(block));
            // Stored only after report_write has returned, so the tool can wait for its number
            // before it opens the files.
            block.report_done = request;
        }
    }
}

/// Writes guest memory from an address on. Pages that cannot be read become zero.
void write_memory(const std::string& path, u32 address, u32 size) {
    const int file = open(path.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, 0666);
    if (file < 0) {
        return;
    }
    constexpr u32 chunk = 0x10000;
    for (u32 done = 0; done < size;) {
        // The kernel reads the guest memory itself, so a page that cannot be read gives EFAULT
        // here instead of a signal that would end the game. It may also write less than asked;
        // done then moves on by what was really written. The offset equals done, which keeps each
        // byte at its distance from the start address.
        const ssize_t written = pwrite(file, guest::host(address + done), std::min(chunk, size - done), done);
        if (written > 0) {
            done += static_cast<u32>(written);
        } else if (written < 0 && errno == EFAULT) {
            // Goes on at the next page boundary. With pages of 0x1000 bytes, address 0x1234 skips
            // 0xDCC bytes to 0x2000. The gap is never written and reads as zero.
            done += guest::page_size - (address + done) % guest::page_size;
        } else if (written == 0 || errno != EINTR) {
            break;  // the disk is full
        }
    }
    // Skipped pages at the end leave the file too short, since no later write stretches it. This
    // brings it to the full size, filled with zeros.
    if (ftruncate(file, size) != 0) {
        std::fprintf(stderr, "[AUTO] %s is cut off\n", path.c_str());
    }
    close(file);
}

}  // namespace

// The thread uses trainer_block without a check, so trainer_use must have run before.
void report_start() {
    std::thread([] { answer_requests(*trainer_block); }).detach();
}

// Nothing here creates the folder, unlike in dump_memory: it must exist, or write_state leaves out
// its file. trainer_block must be set as well.
void report_write(const std::string& folder) {
    gpu::frame_save((folder + "/frame.bmp").c_str());
    runtime::dump_stacks((folder + "/stacks.txt").c_str());
    write_state(folder + "/game_state.txt", *trainer_block);
    std::fprintf(stderr, "[TRAINER] debug report written to %s\n", folder.c_str());
}

void dump_memory(const std::string& folder) {
    constexpr struct {
        u32 address, size;
        const char* file;
    } parts[] = {
        {guest::ram_window, guest::ram_size, "guest_00000000.bin"},
        {guest::contiguous_window, guest::ram_size, "guest_80000000.bin"},
        {saved_game.address, sizeof(SaveRecord), "progress_3253B0.bin"},
    };
    // With an error code, create_directory does not throw. A folder that exists already is no
    // error, and if there is none in the end, write_memory gives up on each part.
    std::error_code error;
    std::filesystem::create_directory(folder, error);
    for (const auto& part : parts) {
        write_memory(folder + "/" + part.file, part.address, part.size);
    }
    std::fprintf(stderr, "[AUTO] memory written to %s\n", folder.c_str());
}

void request_capture() {
    static std::atomic<u32> count = 0;
    char name[32];
    // The count rises before it is used, so the first picture of a run is capture_001.bmp. Being
    // atomic, it gives two callers at once different names.
    std::snprintf(name, sizeof(name), "capture_%03u.bmp", ++count);
    // The thread gets its own copy of the name, because the array is gone once this function
    // returns, which may be long before the picture is saved.
    std::thread([path = std::string(name)] {
        if (gpu::frame_save(path.c_str()) != 0) {
            std::fprintf(stderr, "[AUTO] no %s: the game shows no picture, or the file cannot be written\n",
                         path.c_str());
        }
    }).detach();
}

}  // namespace extras
