// Memory that a program offers to others of the same user.
#include "platform/shared_memory.h"

#include <gtest/gtest.h>
#include <sys/stat.h>
#include <unistd.h>

#include <fstream>
#include <string>

// Offers memory under a name and checks the file behind it: its rights, its size, and that both
// ways see the same bytes. The process id keeps runs apart that happen at once.
TEST(SharedMemoryTest, ReachesTheUsersOwnProgramsOnly) {
    const std::string name = "velkin-test-" + std::to_string(getpid());
    const platform::SharedMemory memory = platform::offer_memory(name, 10'000);
    ASSERT_TRUE(memory.data) << memory.path;
    struct stat file;
    ASSERT_EQ(stat(memory.path.c_str(), &file), 0);
    EXPECT_EQ(file.st_mode & 0777, 0600u);
    EXPECT_EQ(file.st_size, 10'000);
    // Blocks count 512 bytes each, so 10,000 bytes need 20 of them.
    EXPECT_GE(512 * file.st_blocks, 10'000) << "all of it has its room, or using it might crash";
    std::fstream(memory.path, std::ios::in | std::ios::out) << "hello";
    EXPECT_EQ(std::string(static_cast<char*>(memory.data), 5), "hello");
    EXPECT_FALSE(platform::offer_memory(name, 10'000).data) << "one program has it at a time";
    unlink(memory.path.c_str());

    std::ofstream(memory.path) << "made by a careless tool";
    // The umask may have taken rights away when the file was made, so they are set afterwards.
    chmod(memory.path.c_str(), 0666);
    EXPECT_FALSE(platform::offer_memory(name, 10'000).data);
    unlink(memory.path.c_str());
}
