// Shares the block and notes which commands have been carried out.
#include "extras/trainer/trainer_block.h"

#include <unistd.h>

#include <cstdio>
#include <map>
#include <mutex>
#include <new>
#include <utility>

#include "extras/trainer/trainer_report.h"
#include "platform/shared_memory.h"

namespace extras {

/// The number with which each command was given last.
static std::map<const TrainerCommand*, u32> last_numbers;
static std::mutex last_numbers_lock;

void trainer_use(TrainerBlock& block) {
    // Placement new zeroes what is not named here, so magic stays 0 and no command stands in the
    // block while it is being filled.
    new (&block) TrainerBlock{
        .version = TrainerBlock::current_version,
        .process = static_cast<u32>(getpid()),
        .guest_memory = guest::base,
    };
    {
        const std::scoped_lock guard(last_numbers_lock);
        last_numbers.clear();
    }
    trainer_block = &block;
    // Comes last, since the tool waits for it: whoever reads ready also sees the version and the
    // rest.
    block.magic = TrainerBlock::ready;
}

bool trainer_asks(const TrainerCommand& command) {
    const u32 number = command;
    const std::scoped_lock guard(last_numbers_lock);
    // A command not yet in the map counts as 0, like a fresh block. Going from 0 to 5 answers true
    // once; 5 then 7 between two calls is one command, not two.
    return std::exchange(last_numbers[&command], number) != number;
}

void trainer_start() {
    const platform::SharedMemory memory = platform::offer_memory("vexa_trainer", sizeof(TrainerBlock));
    if (!memory.data) {
        // Keeps trainer_block usable without a tool; no report thread is started then.
        static TrainerBlock own;
        trainer_use(own);
        std::fprintf(stderr,
                     "[TRAINER] no tool can reach this game: %s belongs to another one, is open to other users, or has "
                     "no room\n",
                     memory.path.c_str());
        return;
    }
    trainer_use(*static_cast<TrainerBlock*>(memory.data));
    std::fprintf(stderr, "[TRAINER] shared block %s ready\n", memory.path.c_str());
    report_start();
}

}  // namespace extras
