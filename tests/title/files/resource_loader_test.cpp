// Asset files: who shares them, when they are loaded, and when they go.
#include "title/files/resource_loader.h"

#include <atomic>
#include <chrono>
#include <thread>

#include "support/heap_test.h"

using namespace title;

namespace {

// Atomic because loads run on the loader's thread as well as on the test's. A load counts as begun
// before it is held and as done only after, so a test can act in between.
std::atomic<int> begun_loads, loads, releases;
std::atomic<bool> is_held;   // files whose name begins with "slow" wait for this to end
std::string order_of_loads;  // their first letters

Ptr<void> load_note(Ptr<char> name) {
    ++begun_loads;
    while (is_held && std::string_view(name.get()).starts_with("slow")) {
        std::this_thread::yield();
    }
    order_of_loads += *name;
    ++loads;
    return heap_new<u8>(1000);
}
GUEST_FUNCTION(sub_001EC940, load_note);

void release_note(Ptr<char>, Ptr<void> note) {
    ++releases;
    heap_free(note);
}
GUEST_FUNCTION(sub_001EC950, release_note);

/// A file that names another one.
Ptr<void> load_list(Ptr<char>) {
    // Loads at once although it runs inside another file's load, so the loader's thread is itself
    // the one that reads "slow.txt".
    resource_acquire(GuestText("slow.txt"), false);
    return nullptr;
}
GUEST_FUNCTION(sub_001ECBF0, load_list);

// Stays 0 until the test has the record, and load_rival waits for that.
std::atomic<u32> unwanted;  // address of a record
std::atomic<bool> has_waited, rival_ended;

/// Makes a file unwanted for which the test waits, and goes on for as long as the test does.
Ptr<void> load_rival(Ptr<char>) {
    using namespace std::chrono_literals;
    while (!unwanted) {
        std::this_thread::yield();
    }
    // Gives the test time to get into resource_fetch, so that the demand ends while it is waiting
    // there.
    std::this_thread::sleep_for(20ms);
    resource_drop_demand(Ptr<ResourceRecord>{unwanted});
    // Limited to about a second: if the fetch wrongly waits for this load, the test fails instead
    // of hanging.
    for (int i = 0; i < 1000 && !has_waited; ++i) {
        std::this_thread::sleep_for(1ms);
    }
    rival_ended = true;
    return nullptr;
}
GUEST_FUNCTION(sub_001EC9B0, load_rival);

// A file is a shared record. Acquiring and releasing count its users, while demand decides whether
// its data is loaded, so a record can outlive its data.
class ResourceLoaderTest : public HeapTest {
  protected:
    void SetUp() override {
        HeapTest::SetUp();
        begun_loads = loads = releases = 0;
        is_held = false;
        order_of_loads.clear();
        start_resource_cache();
        notes = resource_type_register(GuestText("txt"), load_note, release_note);
    }

    static Ptr<ResourceRecord> acquire(const char* name, bool async = false) {
        return resource_acquire(GuestText(name), async);
    }
    // Returns once that many loads have begun since SetUp, counted over all files whose loader is
    // load_note.
    static void wait_for_begin(int load) {
        while (begun_loads < load) {
            std::this_thread::yield();
        }
    }
    // Fetches without waiting, so a file still being loaded counts as not loaded.
    static bool is_loaded(Ptr<ResourceRecord> record) { return resource_fetch(record) != nullptr; }

    Ptr<ResourceType> notes;
};

TEST_F(ResourceLoaderTest, SharesAFileUntilTheLastUserLetsGo) {
    const auto first = acquire("a.txt"), second = acquire("a.txt");
    EXPECT_EQ(first, second);
    EXPECT_GE(notes->bytes, 1000);
    EXPECT_EQ(resource_fetch(first, true), first->data);
    resource_release(first);
    EXPECT_EQ(releases, 0);
    resource_release(second);
    EXPECT_EQ(loads, 1);
    EXPECT_EQ(releases, 1);
    // The bytes a file added to its type are taken off again when it goes.
    EXPECT_EQ(notes->bytes, 0);
    EXPECT_FALSE(acquire("a.unknown"));
    EXPECT_FALSE(resource_acquire_idle(GuestText("a.unknown")));
}

TEST_F(ResourceLoaderTest, UnloadsWhatNobodyDemands) {
    // Gives a record without loading anything; only the demand below does that.
    const auto file = resource_acquire_idle(GuestText("a.txt"));
    EXPECT_FALSE(is_loaded(file));
    resource_demand(file, false);
    EXPECT_TRUE(is_loaded(file));
    resource_drop_demand(file);
    EXPECT_EQ(releases, 1);

    resource_demand(file, false);
    resource_drop_demand_later(file, 2);
    EXPECT_TRUE(resource_tick_unloads());
    // The unload was due at the second tick. A new demand before it cancels the unload, and the
    // data is kept: loads stays at 2.
    resource_demand(file, false);  // in time
    EXPECT_FALSE(resource_tick_unloads());
    EXPECT_EQ(loads, 2);

    resource_drop_demand_later(file, 2);
    // The first of two ticks leaves the unload pending and returns true. The second carries it out
    // and returns false, as nothing is left to wait for.
    EXPECT_TRUE(resource_tick_unloads());
    EXPECT_FALSE(resource_tick_unloads());
    EXPECT_EQ(releases, 2);
    resource_release_idle(file);
    EXPECT_EQ(releases, 2);
}

TEST_F(ResourceLoaderTest, LoadsInTheBackgroundByPriority) {
    is_held = true;
    const auto slow = acquire("slow.txt", true);
    // Without this, "slow.txt" might still be in the queue, and a file of higher priority could be
    // loaded first.
    wait_for_begin(1);
    const auto given_up = acquire("g.txt", true), plain = acquire("p.txt", true);
    resource_queue_set_priority(5);
    const auto urgent = acquire("u.txt", true);
    resource_queue_set_priority(0);
    // The file being loaded still counts as queued, along with the three waiting ones.
    EXPECT_EQ(*resource_queue_count, 4u);
    EXPECT_FALSE(is_loaded(slow));
    resource_release(given_up);
    // A load that has begun is not broken off; its data is released as soon as it is there.
    resource_drop_demand(slow);  // while it is being loaded
    is_held = false;
    EXPECT_TRUE(resource_fetch(plain, true));
    resource_queue_wait();
    // "u" overtakes "p" by its priority although it was queued later, and "g" was released before
    // its turn and is never loaded.
    EXPECT_EQ(order_of_loads, "sup");
    EXPECT_FALSE(is_loaded(slow));
    EXPECT_TRUE(is_loaded(urgent));

    is_held = true;
    resource_demand(slow);
    // The three loads so far were s, u and p, so the fourth is "slow.txt" again, now released in
    // the middle of its load.
    wait_for_begin(4);
    resource_release(slow);
    is_held = false;
    resource_queue_wait();
    // Releases what "p" and "u" still hold, so every load has its release in the end.
    resource_type_unregister(GuestText("txt"));
    EXPECT_EQ(loads, releases);
}

TEST_F(ResourceLoaderTest, WhoLoadsAtOnceHasTheFileAlthoughAnotherThreadReadsIt) {
    is_held = true;
    resource_type_register(GuestText("lst"), load_list, release_note);
    acquire("a.lst", true);
    wait_for_begin(1);
    // Another thread has to end the hold, because the test's own thread is stuck in acquire until
    // the file is there.
    std::thread reader([] {
        std::this_thread::sleep_for(std::chrono::milliseconds(20));
        is_held = false;
    });
    EXPECT_TRUE(is_loaded(acquire("slow.txt")));
    // The test's thread waited for the load already under way instead of reading the file a second
    // time.
    EXPECT_EQ(loads, 1);
    reader.join();
    resource_queue_wait();
}

TEST_F(ResourceLoaderTest, NobodyWaitsForAFileThatWillNotCome) {
    unwanted = 0;
    has_waited = rival_ended = false;
    resource_type_register(GuestText("riv"), load_rival, release_note);
    acquire("a.riv", true);
    // Stays queued behind "a.riv", whose load cannot end before the address is set below.
    const auto file = acquire("a.txt", true);
    unwanted = file.address;
    // The demand ends during this wait, so it must return null at once, while the rival is still
    // loading.
    EXPECT_FALSE(resource_fetch(file, true));
    EXPECT_FALSE(rival_ended);
    has_waited = true;
    resource_queue_wait();
}

}  // namespace
