// The kernel's exports as the title reaches them: through import slots, by ordinal.
#include "kernel/exports.h"

#include <map>
#include <utility>

#include "guest/processor.h"
#include "kernel/export_names.h"
#include "kernel/objects.h"
#include "support/guest_test.h"

namespace {

// Builds import tables in guest memory and has the kernel link them. An entry is an ordinal with
// the top bit set, and a zero ends the table. Linking replaces the entries with addresses that
// guest code can call, so the tests then call through the same slots.
constexpr Ptr<u32> imports{0x1F'A480u};

class ExportsTest : public GuestTest {
  protected:
    bool link(std::initializer_list<u32> ordinals) {
        u32 count = 0;
        for (const u32 ordinal : ordinals) {
            imports[count++] = 0x8000'0000 | ordinal;
        }
        imports[count] = 0;
        return kernel::link_imports(imports.address);
    }
};

TEST_F(ExportsTest, HaveNoFaults) {
    EXPECT_EQ(kernel::export_faults(), std::vector<std::string>{});
    std::map<u32, std::string> places;
    // Ordinals count from 1 but the name table from 0, hence the `ordinal - 1` below.
    for (u32 ordinal = 1; ordinal <= guest::kernel_slot_count; ++ordinal) {
        const kernel::Export* found = kernel::find_export(ordinal);
        if (!found) {
            continue;
        }
        EXPECT_EQ(found->name, kernel::export_name(ordinal));
        const bool is_data = kernel::export_names[ordinal - 1].argument_bytes == kernel::ExportName::is_data;
        EXPECT_EQ(is_data, !found->function) << found->name;
        if (is_data) {
            // emplace keeps an earlier entry, so on a clash `other` is the export that took the
            // address first.
            const auto [other, is_new] = places.emplace(found->data, found->name);
            EXPECT_TRUE(is_new) << found->name << " lies where " << other->second << " does";
        }
    }
}

TEST_F(ExportsTest, CallWithoutBodyIsRefusedAndLeavesTheStackRight) {
    testing::internal::CaptureStderr();
    ASSERT_TRUE(link({341, 187}));  // XcPKEncPublic removes three arguments
    // push ebx; mov ebx,esp; push 3; push 2; push 1; call [imports]; cmp ebx,esp; je +2; xor eax,eax; pop ebx; ret
    const u8 code[] = {0x53, 0x89, 0xE3, 0x6A, 3,    0x6A, 2,    0x6A, 1,    0xFF, 0x15, 0x80,
                       0xA4, 0x1F, 0,    0x39, 0xE3, 0x74, 0x02, 0x31, 0xC0, 0x5B, 0xC3};
    const u32 address = 0x1E'D000;
    std::copy(std::begin(code), std::end(code), guest::host(address));
    guest::code_loaded();
    const Original<u32()> call_import{address};
    EXPECT_EQ(call_import(), kernel::STATUS_NOT_IMPLEMENTED);
    EXPECT_EQ(call_import(), kernel::STATUS_NOT_IMPLEMENTED);
    static const char* message = "[KERNEL] XcPKEncPublic is not implemented\n";  // once in a process
    // Two calls print one message. The exchange leaves an empty text to expect when the test is
    // repeated in the same process.
    EXPECT_EQ(testing::internal::GetCapturedStderr(), std::exchange(message, ""));
    EXPECT_EQ((Callback<u32(u32), Stdcall>{imports[1]}(0x4800'FFFF)), kernel::STATUS_INVALID_HANDLE);
}

TEST_F(ExportsTest, DamagedImportTablesAreRefused) {
    EXPECT_FALSE(link({0}));
    EXPECT_FALSE(link({379}));
    imports[0] = 187;  // without the flag of an ordinal
    EXPECT_FALSE(kernel::link_imports(imports.address));
    *guest::host<u32>(guest::ram_size - 4) = 0x8000'0000 | 187;
    // The valid entry fills the last word of memory, leaving no place for the zero that must end
    // the table.
    EXPECT_FALSE(kernel::link_imports(guest::ram_size - 4));
    EXPECT_FALSE(kernel::link_imports(0x5000'0000));
}

}  // namespace
