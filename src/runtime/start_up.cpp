// Finds the program's folder, log, environment and title.
#include "runtime/start_up.h"

#include <fcntl.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <csignal>
#include <cstdio>
#include <cstdlib>
#include <cstring>
#include <filesystem>
#include <fstream>
#include <string>
#include <string_view>
#include <vector>

#include "guest/memory.h"
#include "platform/message_box.h"
#include "platform/second_start.h"
#include "runtime/crash.h"
#include "runtime/setting_text.h"
#include "runtime/sha1.h"

namespace runtime {

namespace {

constexpr char game_name[] = "Corvel Quennick and the Aurelith's Doraz";

constexpr struct {
    const char* name;
    const char* value;
} default_environment[] = {
    {"RECOMP_VBLANK", "1"},    {"RECOMP_AC97_READY", "1"}, {"RECOMP_PB_EXEC", "1"},
    {"RECOMP_FB_WINDOW", "1"}, {"RECOMP_USB", "1"},
};

// Editions known by the SHA-1 of their whole file. One that is not listed plays when its layout is the supported one.
struct Edition {
    std::array<u8, 20> digest;
    const char* name;
    bool is_supported;
};
constexpr std::array<Edition, 0> known_editions{};

// Ticks a second of the title's stopwatch; its own rate is too coarse for more than 60 frames a second.
constexpr Ptr<u32> stopwatch_rate{0x21BB68};
constexpr u32 console_stopwatch_rate = 250;
constexpr u32 fine_stopwatch_rate = 3000;

/// Others may tell libraries to load code, which a file of settings must not be able to do.
bool is_own_variable(std::string_view name) {
    constexpr std::string_view prefixes[] = {"RECOMP_", "XBOX_", "KDLX_"};
    return std::ranges::any_of(prefixes, [&](std::string_view prefix) { return name.starts_with(prefix); });
}

/// Keeps the places of standard input, output and error from being taken by other files when they are closed.
void open_standard_files() {
    int file;
    do {
        file = open("/dev/null", O_RDWR | O_CLOEXEC);
    } while (file >= 0 && file <= STDERR_FILENO);
    close(file);
}

constexpr char log_path[] = "vexa_run.log";

void print_to(int file) {
    dup2(file, STDERR_FILENO);
    dup2(file, STDOUT_FILENO);
    close(file);
}

pid_t log_writer = 0;

/// Has a process of its own show and log all that the program prints, so that the last words of a crash are there, too.
void print_to_terminal_and_log() {
    int ends[2];
    if (pipe2(ends, O_CLOEXEC) != 0) {
        return;
    }
    log_writer = fork();
    if (log_writer == 0) {
        for (const int signal : {SIGINT, SIGTERM, SIGHUP, SIGQUIT}) {  // it lives as long as the program
            std::signal(signal, SIG_IGN);
        }
        dup2(ends[0], STDIN_FILENO);
        dup2(STDERR_FILENO, STDOUT_FILENO);
        execlp("tee", "tee", log_path, nullptr);
        _exit(1);
    }
    close(ends[0]);
    if (log_writer > 0) {
        print_to(ends[1]);
    } else {
        close(ends[1]);
    }
}

void open_log() {
    std::signal(SIGPIPE, SIG_IGN);  // whoever reads what the program prints may leave before it ends
    if (is_from_desktop(STDERR_FILENO)) {
        if (const int log = open(log_path, O_WRONLY | O_CREAT | O_TRUNC | O_APPEND | O_CLOEXEC, 0666); log >= 0) {
            print_to(log);
        }
    } else if (isatty(STDERR_FILENO)) {
        print_to_terminal_and_log();
    }
    std::setvbuf(stdout, nullptr, _IONBF, 0);
}

/// Holds the folder's lock until the process ends, however it ends.
bool is_only_instance() {
    const int folder = open(".", O_RDONLY | O_DIRECTORY | O_CLOEXEC);
    return folder < 0 || flock(folder, LOCK_EX | LOCK_NB) == 0 || errno != EWOULDBLOCK;
}

/// The same for all starts from this folder.
std::string instance_name() {
    struct stat folder {};
    stat(".", &folder);
    return "velkin-run " + std::to_string(folder.st_dev) + " " + std::to_string(folder.st_ino);
}

/// A disc's names may have come in capitals.
std::string find_without_case(const std::filesystem::path& path) {
    std::error_code error;
    if (!std::filesystem::exists(path, error)) {
        for (const auto& entry : std::filesystem::directory_iterator(path.parent_path(), error)) {
            if (strcasecmp(entry.path().filename().c_str(), path.filename().c_str()) == 0) {
                return entry.path();
            }
        }
    }
    return path;
}

std::vector<u8> read_image(const std::string& path) {
    std::error_code error;
    if (!std::filesystem::is_regular_file(path, error)) {
        if (error == std::errc::permission_denied) {
            refuse_to_start(path + " cannot be read: you may not open its folder.");
        }
        refuse_to_start(path +
                        " is missing: copy the files of your game disc into the folder \"game\" beside the program.");
    }
    // An image has to fit into the console's memory.
    const u64 size = std::filesystem::file_size(path, error);
    if (!error && size > guest::ram_size) {
        refuse_to_start(path + " is too large for a program of the console.");
    }
    std::vector<u8> bytes(error ? 0 : size);
    errno = EIO;  // when it ends too early
    std::ifstream file(path, std::ios::binary);
    if (error || !file.read(reinterpret_cast<char*>(bytes.data()), static_cast<std::streamsize>(bytes.size()))) {
        refuse_to_start(path + " cannot be read: " + std::strerror(errno) + ".");
    }
    return bytes;
}

std::array<u8, 20> check_edition(const std::string& path, std::span<const u8> bytes) {
    Sha1 sha;
    sha.add(bytes);
    const std::array<u8, 20> digest = sha.digest();
    for (const Edition& edition : known_editions) {
        if (edition.digest == digest && !edition.is_supported) {
            refuse_to_start(path + " is the edition " + edition.name + ", which this program cannot play.");
        }
    }
    return digest;
}

/// One line with all that tells what ran.
void log_title(const std::string& path, const std::array<u8, 20>& digest) {
    std::fprintf(stderr, "[BOOT] Velkin Run %s plays %s, SHA-1 ", program_commit, path.c_str());
    for (const u8 byte : digest) {
        std::fprintf(stderr, "%02x", byte);
    }
    const ImageHeader& header = *image_header;
    if (const Ptr<Certificate> certificate = header.certificate) {
        std::fprintf(stderr, ", title 0x%08X, region 0x%X, version 0x%X", certificate->title_id, certificate->region,
                     certificate->version);
    }
    std::fputs(", sections", stderr);
    for (u32 i = 0; i < header.section_count; ++i) {
        const Section& section = header.sections[i];
        std::fprintf(stderr, " %s 0x%X+0x%X", section.name ? section.name.get() : "-", section.address, section.size);
    }
    std::fputc('\n', stderr);
}

}  // namespace

bool enter_home() {
    open_standard_files();
    std::error_code error;
    std::filesystem::current_path(std::filesystem::read_symlink("/proc/self/exe", error).parent_path(), error);
    if (!is_only_instance()) {
        const std::string message = std::string(game_name) + " is already running.";
        std::fprintf(stderr, "[BOOT] %s\n", message.c_str());
        // The game would cover the message if it came to the front at once.
        platform::show_message_before(game_name, message.c_str(), [] { platform::tell_first_start(instance_name()); });
        return false;
    }
    open_log();
    load_environment("debug.env");
    for (const auto& [name, value] : default_environment) {
        setenv(name, value, 0);
    }
    return true;
}

bool is_from_desktop(int output) {
    struct stat status;
    struct stat nowhere;
    if (fstat(output, &status) != 0 || S_ISSOCK(status.st_mode)) {
        return true;
    }
    if (S_ISCHR(status.st_mode)) {
        return stat("/dev/null", &nowhere) == 0 && status.st_rdev == nowhere.st_rdev;
    }
    // Some gather what all programs print in .xsession-errors, xorg-session.log or wayland-session.log.
    std::error_code error;
    const std::filesystem::path file = std::filesystem::read_symlink("/proc/self/fd/" + std::to_string(output), error);
    return file.native().find(".xsession-errors") != std::string::npos || file.native().ends_with("-session.log");
}

void finish_log() {
    constexpr int longest_wait = 500;  // milliseconds
    if (log_writer > 0) {
        print_to(open("/dev/null", O_WRONLY | O_CLOEXEC));
        for (int i = 0; i < longest_wait && waitpid(log_writer, nullptr, WNOHANG) == 0; ++i) {
            usleep(1000);
        }
    }
}

void on_second_start(void (*function)()) {
    platform::await_second_start(instance_name(), function);
}

void load_environment(const char* path) {
    std::ifstream file(path);
    for (std::string line; std::getline(file, line);) {
        const std::string_view text = trim(without_mark(line));
        const std::size_t equals = text.find('=');
        if (text.starts_with('#') || equals == text.npos) {
            continue;
        }
        const std::string name(trim(text.substr(0, equals)));
        const std::string value(without_quotes(trim(text.substr(equals + 1))));
        if (is_own_variable(name)) {
            setenv(name.c_str(), value.c_str(), 0);
        } else {
            std::fprintf(stderr, "[BOOT] %s: \"%s\" is no setting of this program\n", path, name.c_str());
        }
    }
}

Image load_title(const char* usual_path) {
    const std::string path = find_without_case(usual_path);
    std::vector<u8> bytes = read_image(path);
    Image image{};
    if (const std::string fault = image_check(bytes, image); !fault.empty()) {
        const bool is_bad_copy = fault.starts_with("is damaged");
        refuse_to_start(path + " " + fault + (is_bad_copy ? ". Copy it from your disc again." : "."));
    }
    const std::array<u8, 20> digest = check_edition(path, bytes);

    guest::memory_create();
    image_load(std::move(bytes));
    log_title(path, digest);
    if (!image.changed_section.empty()) {
        crash_note = path + " is not as it was sold: its section " + image.changed_section +
                     " does not match its digest. If nobody has changed it, it is a bad copy.\n";
        std::fprintf(stderr, "[BOOT] %s", crash_note.c_str());
    }
    if (*stopwatch_rate == console_stopwatch_rate) {
        *stopwatch_rate = fine_stopwatch_rate;
    }
    return image;
}

void refuse_to_start(const std::string& message) {
    std::fprintf(stderr, "[BOOT] %s\n", message.c_str());
    platform::show_message(game_name, message.c_str());
    finish_log();
    _exit(1);  // threads that already run still use the objects that std::exit would destroy
}

}  // namespace runtime
