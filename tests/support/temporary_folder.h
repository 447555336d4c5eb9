// A folder for the files of one test.
#pragma once

#include <stdlib.h>

#include <filesystem>
#include <fstream>
#include <iterator>
#include <string>
#include <string_view>

// Makes a folder with a new name and removes it with all its contents at the end; files are read
// and written byte for byte.
class TemporaryFolder {
  public:
    TemporaryFolder() {
        // An array, as mkdtemp replaces the X's in place.
        char name[] = "/tmp/velkin-test-XXXXXX";
        path = mkdtemp(name);
    }
    ~TemporaryFolder() { std::filesystem::remove_all(path); }
    // A copy would remove the same folder a second time.
    TemporaryFolder(const TemporaryFolder&) = delete;
    TemporaryFolder& operator=(const TemporaryFolder&) = delete;

    std::string read(const char* name) const {
        std::ifstream file(path / name, std::ios::binary);
        return {std::istreambuf_iterator<char>(file), {}};
    }
    void write(const char* name, std::string_view content) const {
        std::ofstream(path / name, std::ios::binary)
            .write(content.data(), static_cast<std::streamsize>(content.size()));
    }

    std::filesystem::path path;
};
