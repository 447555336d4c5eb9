// Builds the full paths of the game's files from the calling thread's folder and a name.
#pragma once

#include <string>

#include "guest/guest.h"

namespace title {

/// The lower-case path with slashes that archives use, and the one with backslashes on the disc.
/// Both are empty when they would be longer than the game allows: no such file exists.
std::string archive_path_of(Ptr<char> name);
std::string disc_path_of(Ptr<char> name);

/// The same, written to a buffer of 128 characters.
void file_path_in_archive(Ptr<char> name, Ptr<char> out);
void file_path_on_disc(Ptr<char> name, Ptr<char> out);

/// The folder that the calling thread puts in front of every file name, at most 127 characters.
void file_path_set_prefix(Ptr<char> prefix);
void file_path_get_prefix(Ptr<char> out, u32 size);

/// Puts a folder in front of the file names of a scope.
class FileFolder {
  public:
    explicit FileFolder(Ptr<char> folder) {
        const GuestLocal<char[128]> before;
        file_path_get_prefix(before.ptr().as<char>(), sizeof(*before));
        before_ = *before;
        file_path_set_prefix(folder);
    }
    ~FileFolder() { file_path_set_prefix(GuestText(before_)); }
    FileFolder(const FileFolder&) = delete;
    FileFolder& operator=(const FileFolder&) = delete;

  private:
    std::string before_;  // not in guest memory, where a temporary `folder` would end before it
};

/// Returns whether the file is in a mounted archive or on the disc.
bool file_path_exists(Ptr<char> name);

}  // namespace title
