// Describes a PAL console with English menus to the title.
#include "kernel/system.h"

#include <cstdlib>
#include <ctime>
#include <map>
#include <mutex>

#include "kernel/dispatcher.h"
#include "kernel/exports.h"
#include "kernel/kernel_data.h"
#include "kernel/log.h"
#include "kernel/objects.h"
#include "runtime/image.h"

namespace kernel {

namespace {

// Keeps one record in guest memory with the data that the title reads through the kernel's data
// exports, and answers its calls about settings and image sections. system_start clears the
// record, fills it and copies the signature key from the certificate of the loaded image, so it
// has to run before the title does. The KERNEL_DATA lines only tie export numbers to addresses
// inside that record. Settings live apart from it in a map of the host, under a mutex of their
// own; sections are counted in the image's own headers, under another.
struct HardwareInformation {
    u32 flags;
    u8 graphics_revision;
    u8 sound_revision;
    u8 unused[2];
};

struct KernelVersion {
    u16 major, minor, build, fix;
};

/// All data exports of this file, as they lie in guest memory.
struct SystemData {
    u32 launch_data;  // address of the page, or 0
    u32 cache_partitions;
    u32 video_mode;  // as the console started with
    HardwareInformation hardware;
    KernelVersion version;
    AnsiString image_name;
    AnsiString disk_model;
    AnsiString disk_serial;
    u8 signature_key[16];
    u8 disk_key[16];
    u8 settings_key[16];
    u8 network_key[16];
    u8 other_signature_keys[16][16];
    u8 public_key[284];
    char image_name_text[64];
    char disk_model_text[16];
    char disk_serial_text[16];
};

// Works from an offset alone, so the address of an export can be computed without touching guest
// memory.
constexpr u32 address_of(std::size_t offset) {
    return system_data + static_cast<u32>(offset);
}

constexpr Ptr<SystemData> data{system_data};

// The page through which one title tells the next what to do.
struct LaunchData {
    u32 type;
    u32 title_id;
    char path[520];
    u32 flags;
    // Fills the first part up to 1024 bytes (4 + 4 + 520 + 4 + 492), so that the data starts there
    // and the whole record takes 4096 bytes, one page.
    u8 unused[492];
    char data[3072];
};
constexpr u32 command_line_type = 3;
constexpr Ptr<LaunchData> launch_page{guest::kernel_data + 0x6000};
static_assert(sizeof(LaunchData) == guest::page_size);
// The launch page lies at a fixed distance behind the start of the kernel's data. A SystemData
// that grew into it would be overwritten by set_command_line, so the build stops first.
static_assert(system_data + sizeof(SystemData) <= launch_page.address);

constexpr char image_path[] = "\\Device\\CdRom0\\default.xbe";

/// Points a text of the kernel to its characters, which lie in the same record.
template <std::size_t size>
void set_text(AnsiString& string, char (&place)[size], std::string_view text) {
    // Copies at most size - 1 characters and writes no 0: that one is left from the clearing in
    // system_start. The lengths are those of the whole text, so it has to fit its place. "VELKIN
    // DISK" has 11 characters and gets length 11 and capacity 12 in a place of 16.
    std::copy_n(text.begin(), std::min(text.size(), size - 1), place);
    string = {static_cast<u16>(text.size()), static_cast<u16>(text.size() + 1), Ptr<char>::of(place[0])};
}

/// Puts the command line from the environment where a title looks for its launch data.
void set_command_line(const char* text) {
    *launch_page = {.type = command_line_type};
    // The assignment above has cleared the page. Copying one byte less than the field holds leaves
    // a 0 at its end even when the text is too long and gets cut.
    std::strncpy(launch_page->data, text, sizeof(launch_page->data) - 1);
    data->launch_data = launch_page.address;
}

// tm_gmtoff counts seconds east of universal time, so the sign turns around: a zone one hour ahead
// has 3600 and gives -60, kept as the u32 0xFFFFFFC4.
u32 minutes_to_universal_time() {
    const std::time_t now = std::time(nullptr);
    std::tm local;
    localtime_r(&now, &local);
    return static_cast<u32>(-local.tm_gmtoff / 60);
}

// The mutex guards the map. The time zone is asked of the host once, when the object is made, and
// does not follow later changes there.
struct Settings {
    std::mutex mutex;
    std::map<u32, u32> values = {
        {static_cast<u32>(Setting::time_zone), minutes_to_universal_time()},
        {static_cast<u32>(Setting::language), 1},                // English
        {static_cast<u32>(Setting::video_flags), 0x0040'0000},   // 60 Hz too
        {static_cast<u32>(Setting::audio_flags), 0},             // stereo
        {static_cast<u32>(Setting::video_region), 0x0080'0300},  // PAL, 50 Hz
        {static_cast<u32>(Setting::game_region), 4},             // Europe
    };
};

Settings& settings() {
    static Settings& instance = *new Settings;  // threads may use it until the program ends
    return instance;
}

}  // namespace

// The order matters: set_text needs the zeros of the cleared record behind its texts, and
// set_command_line has to come after the clearing, or launch_data would be 0 again.
void system_start() {
    *data = {};
    data->cache_partitions = 3;
    data->hardware = {.graphics_revision = 0xA1, .sound_revision = 0xB1};
    data->version = {1, 0, 5838, 1};
    set_text(data->image_name, data->image_name_text, image_path);
    set_text(data->disk_model, data->disk_model_text, "VELKIN DISK");
    set_text(data->disk_serial, data->disk_serial_text, "00000001");
    // The address comes from the image, so the whole certificate must be mapped before it is read.
    // Without one the start goes on and the field keeps what the clearing left.
    if (const Ptr<runtime::Certificate> certificate = runtime::image_header->certificate;
        guest::memory_is_mapped(certificate.address, sizeof(runtime::Certificate))) {
        std::copy_n(certificate->signature_key, 16, data->signature_key);
    }
    if (const char* const command_line = std::getenv("RECOMP_CMDLINE"); command_line && *command_line) {
        set_command_line(command_line);
    }
}

std::array<u8, 16> signature_key() {
    return std::to_array(data->signature_key);
}

// For a text the export gives the address of its AnsiString, not of the characters; the title
// follows the pointer that set_text has stored in it.
KERNEL_DATA(40, "HalDiskCachePartitionCount", address_of(offsetof(SystemData, cache_partitions)))
KERNEL_DATA(41, "HalDiskModelNumber", address_of(offsetof(SystemData, disk_model)))
KERNEL_DATA(42, "HalDiskSerialNumber", address_of(offsetof(SystemData, disk_serial)))
KERNEL_DATA(164, "LaunchDataPage", address_of(offsetof(SystemData, launch_data)))
KERNEL_DATA(321, "XboxEEPROMKey", address_of(offsetof(SystemData, settings_key)))
KERNEL_DATA(322, "XboxHardwareInfo", address_of(offsetof(SystemData, hardware)))
KERNEL_DATA(323, "XboxHDKey", address_of(offsetof(SystemData, disk_key)))
KERNEL_DATA(324, "XboxKrnlVersion", address_of(offsetof(SystemData, version)))
KERNEL_DATA(325, "XboxSignatureKey", address_of(offsetof(SystemData, signature_key)))
KERNEL_DATA(326, "XeImageFileName", address_of(offsetof(SystemData, image_name)))
KERNEL_DATA(353, "XboxLANKey", address_of(offsetof(SystemData, network_key)))
KERNEL_DATA(354, "XboxAlternateSignatureKeys", address_of(offsetof(SystemData, other_signature_keys)))
KERNEL_DATA(355, "XePublicKeyData", address_of(offsetof(SystemData, public_key)))
KERNEL_DATA(356, "HalBootSMCVideoMode", address_of(offsetof(SystemData, video_mode)))

std::string describe_launch_data() {
    const Ptr<LaunchData> page{data->launch_data};
    // The page that set_command_line filled is left out, since the title did not write it. Another
    // address was put there by the title and is read only if a whole page is mapped behind it.
    if (!page || page == launch_page || !guest::memory_is_mapped(page.address, sizeof(LaunchData))) {
        return "";
    }
    char text[256];
    const u32* const words = reinterpret_cast<const u32*>(page->data);
    // The precision of 100 also bounds the reading, so the path needs no 0 at its end. With the
    // longest numbers the line takes 184 characters, which fits.
    std::snprintf(text, sizeof(text), "type %u, title 0x%08X, path \"%.100s\", data %08X %08X %08X %08X", page->type,
                  page->title_id, page->path, words[0], words[1], words[2], words[3]);
    return text;
}

// Settings

u32 system_setting(Setting setting) {
    // The mutex cannot be locked twice by one thread, so a caller must not hold it already.
    const std::scoped_lock lock(settings().mutex);
    const auto found = settings().values.find(static_cast<u32>(setting));
    return found == settings().values.end() ? 0 : found->second;
}

/// The settings that nobody has made read as zeros.
static u32 ExQueryNonVolatileSetting(u32 index, u32& type, u8* value, u32 size, u32* length_out) {
    constexpr u32 serial_number = 0x100, network_address = 0x101, last_setting = 0x104, all_settings = 0xFFFF;
    constexpr u32 number_type = 4, bytes_type = 3;
    constexpr u32 longest_setting = 256;
    log(LogLevel::information, "SYSTEM", "setting 0x%X, %u bytes", index, size);
    if (index > last_setting && index != all_settings) {
        return STATUS_OBJECT_NAME_NOT_FOUND;
    }
    const u32 number = system_setting(static_cast<Setting>(index));
    const u32 length = index == serial_number ? 12 : index == network_address ? 6 : sizeof(number);
    // Written before the size is checked, so that a caller with too small a buffer learns how much
    // it needs.
    write_result(length_out, length);
    if (size < length) {
        return STATUS_BUFFER_TOO_SMALL;
    }
    type = length == sizeof(number) ? number_type : bytes_type;
    // The buffer is at least 4 bytes long here, as no length is smaller, so the number fits.
    // Clearing goes beyond the value, up to 256 bytes: a buffer of 20 bytes ends with 16 zeros.
    std::memset(value, 0, std::min(size, longest_setting));
    std::memcpy(value, &number, sizeof(number));
    return STATUS_SUCCESS;
}
KERNEL_FUNCTION(24, ExQueryNonVolatileSetting)

/// Keeps a setting until the program ends.
static u32 ExSaveNonVolatileSetting(u32 index, u32, const u8* value, u32 size) {
    // Starting from 0 lets a value of fewer than 4 bytes leave the rest clear. Of a longer one
    // only the first 4 bytes are kept.
    u32 number = 0;
    std::memcpy(&number, value, std::min<u32>(size, sizeof(number)));
    const std::scoped_lock lock(settings().mutex);
    settings().values[index] = number;
    return STATUS_SUCCESS;
}
KERNEL_FUNCTION(29, ExSaveNonVolatileSetting)

// Sections of the image. All of them are there when the title starts, and stay. One that is used again after nobody has
// used it is fresh from the file, as on a console.

static std::mutex section_mutex;

// The difference is unsigned, so an address before the table becomes a huge offset and fails the
// same test as one behind it. The remainder refuses pointers into the middle of an entry.
static bool is_section(const runtime::Section& section) {
    const runtime::ImageHeader& header = *runtime::image_header;
    const u32 offset = guest::address_of(&section) - header.sections.address;
    return offset < header.section_count * sizeof(runtime::Section) && offset % sizeof(runtime::Section) == 0;
}

static u32 XeLoadSection(runtime::Section& section) {
    if (!is_section(section)) {
        return STATUS_INVALID_PARAMETER;
    }
    const std::scoped_lock lock(section_mutex);
    // Only the step from 0 to 1 reads the file. Further uses share the memory as it is, with
    // whatever the title has written there.
    if (section.use_count++ == 0) {
        const u32 index = static_cast<u32>(&section - runtime::image_header->sections.get());
        log(LogLevel::information, "SYSTEM", "section %u at 0x%08X is loaded", index, section.address);
        runtime::image_load_section(index);
    }
    return STATUS_SUCCESS;
}
KERNEL_FUNCTION(327, XeLoadSection)

static u32 XeUnloadSection(runtime::Section& section) {
    const std::scoped_lock lock(section_mutex);
    // Refusing a count of 0 keeps it from going lower, where the next XeLoadSection would miss the
    // step from 0.
    if (!is_section(section) || section.use_count == 0) {
        return STATUS_INVALID_PARAMETER;
    }
    --section.use_count;
    return STATUS_SUCCESS;
}
KERNEL_FUNCTION(328, XeUnloadSection)

}  // namespace kernel
