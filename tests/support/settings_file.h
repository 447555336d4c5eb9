// Gives a test a settings file of its own; without one, settings are not kept.
#pragma once

#include <gtest/gtest.h>

#include <unistd.h>

#include <filesystem>
#include <fstream>
#include <sstream>
#include <string>

#include "app/settings.h"
#include "runtime/later_writes.h"

class SettingsFile {
  public:
    /// Starts with this text, or without a file.
    explicit SettingsFile(const std::string& text = "") {
        remove();
        if (!text.empty()) {
            write(text);
        }
        open();
    }
    ~SettingsFile() {
        app::load_settings("");
        remove();
    }
    SettingsFile(const SettingsFile&) = delete;
    SettingsFile& operator=(const SettingsFile&) = delete;

    /// As when the program starts.
    void open() const { app::load_settings(path.c_str()); }

    void write(const std::string& text) const { std::ofstream(path, std::ios::binary) << text; }
    std::string read() const {
        runtime::finish_writing();
        return (std::stringstream() << std::ifstream(path).rdbuf()).str();
    }
    void remove() const { std::filesystem::remove_all(path); }

    /// The line of a setting.
    std::string line(const std::string& name) const {
        std::istringstream file(read());
        for (std::string text; std::getline(file, text);) {
            if (text.starts_with(name + " =")) {
                return text;
            }
        }
        return "";
    }

    const std::filesystem::path path = testing::TempDir() + "vexa-" + std::to_string(getpid()) + ".toml";
};
