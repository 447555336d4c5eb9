// A test of title code that reads files: the title's disc is a folder that each test fills.
#pragma once

#include <unistd.h>

#include <filesystem>
#include <fstream>

#include "kernel/volumes.h"
#include "support/heap_test.h"

class DiscTest : public HeapTest {
  protected:
    void SetUp() override {
        HeapTest::SetUp();
        std::filesystem::create_directories(folder + "/data");
        kernel::set_volume_folders(folder, folder + "/saves");
    }
    void TearDown() override {
        std::filesystem::remove_all(folder);
        HeapTest::TearDown();
    }

    void write(const std::string& name, const std::string& contents) {
        std::ofstream(folder + "/" + name, std::ios::binary) << contents;
    }

    /// Adds a number or record to a file as the title reads it.
    template <class T>
    static void append(std::string& out, const T& value) {
        out.append(reinterpret_cast<const char*>(&value), sizeof(value));
    }

    /// A data file of one chunk with these items.
    static std::string data_file(const std::vector<std::string>& items) {
        std::string sizes, data;
        for (const std::string& item : items) {
            append(sizes, static_cast<u32>(item.size()));
            data += item;
        }
        std::string file(12, '\0');
        append(file, static_cast<u32>(items.size()));
        append(file, static_cast<u32>(data.size()));
        return file + sizes + data;
    }

    const std::string folder = testing::TempDir() + "disc-" + std::to_string(getpid());
};
