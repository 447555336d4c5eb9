// Memory that two programs of one user share.
#include "platform/shared_memory.h"

#include <gtest/gtest.h>
#include <sys/stat.h>
#include <unistd.h>

#include <cstring>
#include <string>

TEST(SharedMemoryTest, ReachesTheUsersOwnProgramsOnly) {
    const std::string name = "velkin-test-" + std::to_string(getpid());
    const platform::SharedMemory first = platform::share_memory(name, 10'000);
    ASSERT_TRUE(first.data) << first.path;
    struct stat file;
    ASSERT_EQ(stat(first.path.c_str(), &file), 0);
    EXPECT_EQ(file.st_mode & 0777, 0600u);

    const platform::SharedMemory second = platform::share_memory(name, 10'000);
    ASSERT_TRUE(second.data);
    EXPECT_NE(first.data, second.data);
    static_cast<char*>(first.data)[9'999] = 'x';
    EXPECT_EQ(static_cast<char*>(second.data)[9'999], 'x');

    chmod(first.path.c_str(), 0666);
    EXPECT_FALSE(platform::share_memory(name, 10'000).data);
    unlink(first.path.c_str());
}
