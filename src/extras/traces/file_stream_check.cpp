// Checks that the game closes each file that it has opened, once, and leaves its record alone meanwhile.
#include <algorithm>
#include <array>
#include <cstdio>
#include <mutex>
#include <string>

#include "extras/checked_reads.h"
#include "title/files/file_stream.h"

namespace extras {
namespace {

using namespace title;

/// What must stay as it was in the record of an open file.
using Mark = std::array<u32, 4>;

struct KnownStream {
    Ptr<FileStream> stream;
    Mark mark;
    std::string path;
    bool is_open;
};

std::mutex lock;  // files are also opened by the threads that load and play sound
std::array<KnownStream, 512> streams;
bool has_missed_some = false;  // there were too many at a time

Mark mark_of(Ptr<FileStream> stream) {
    const Ptr<u32> words = stream.as<u32>();
    return {words[0], stream->handle, stream->in_archive.address, stream->buffer.address};
}

/// The entry of a stream, also after it was closed, or null.
KnownStream* find_known(Ptr<FileStream> stream) {
    const auto known = std::ranges::find(streams, stream, &KnownStream::stream);
    return known == streams.end() ? nullptr : &*known;
}

KnownStream* find_free() {
    const auto free = std::ranges::find(streams, false, &KnownStream::is_open);
    return free == streams.end() ? nullptr : &*free;
}

void note_open(Ptr<FileStream> stream, const std::string& path) {
    const std::scoped_lock guard(lock);
    KnownStream* known = find_known(stream);
    if (known && known->is_open) {
        std::fprintf(stderr, "[FILEOBJ] open %08X (%s) returned an object still open as %s\n", stream.address,
                     path.c_str(), known->path.c_str());
    }
    known = known ? known : find_free();
    if (known) {
        *known = {stream, mark_of(stream), path, true};
    } else {
        has_missed_some = true;
    }
}

void log_mark(const char* time, const Mark& mark) {
    std::fprintf(stderr, "  [FILEOBJ]   %s +0 %08X +4 %08X +8 %08X +28 %08X", time, mark[0], mark[1], mark[2], mark[3]);
}

/// Logs the stream's record, with the word before it that belongs to the heap.
void log_record(Ptr<FileStream> stream) {
    constexpr s32 end = sizeof(FileStream) / 4 + 1;
    const Ptr<u32> words = checked(stream).as<u32>();
    if (!words) {
        return;
    }
    log_mark("now:    ", mark_of(stream));
    std::fprintf(stderr, ", header [-4] %08X\n  [FILEOBJ]   bytes:", words[-1]);
    for (s32 i = -1; i < end; ++i) {
        std::fprintf(stderr, " %08X", words[i]);
    }
    std::fputc('\n', stderr);
}

void note_close(Ptr<FileStream> stream) {
    const std::scoped_lock guard(lock);
    KnownStream* const known = find_known(stream);
    const bool was_open = known && known->is_open;
    if (known) {
        known->is_open = false;
    }
    if ((was_open && checked(stream) && known->mark == mark_of(stream)) || (!known && has_missed_some)) {
        return;
    }
    const char* const fault = !known ? "never opened" : was_open ? "fields changed" : "closed twice";
    std::fprintf(stderr, "[FILEOBJ] close %08X: %s (%s)\n", stream.address, fault, known ? known->path.c_str() : "?");
    if (known) {
        log_mark("at open:", known->mark);
        std::fputc('\n', stderr);
    }
    log_record(stream);
}

}  // namespace
}  // namespace extras

namespace title {

GUEST_FUNCTION(sub_00159620, file_stream_open);
Ptr<FileStream> file_stream_open(Ptr<char> name, bool archive_only) {
    const std::string path = extras::checked_text(name, 95);
    const Ptr<FileStream> stream = file_stream_open_unhooked(name, archive_only);
    if (stream) {
        extras::note_open(stream, path);
    }
    return stream;
}

GUEST_FUNCTION(sub_001597E0, file_stream_close);
void file_stream_close(Ptr<FileStream> stream) {
    if (stream) {
        extras::note_close(stream);
    }
    file_stream_close_unhooked(stream);
}

}  // namespace title
