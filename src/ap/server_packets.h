// Logs into the multiworld room, keeps the list of received items and sends checks and the goal.
#pragma once

#include <atomic>
#include <deque>
#include <mutex>
#include <optional>
#include <string>
#include <vector>

#include "ap/bridge.h"
#include "ap/client.h"
#include "ap/session_files.h"

namespace ap {

/// What the player has chosen for his slot.
struct SlotOptions {
    bool tutorial_skip = true;
    s32 cards_goal = 0;  // how many different cards are the goal; 0 when it is another one
};

/// Everything between the game and the server. Checks are kept in files until the server has them; items wait on the
/// server's list until the game takes them.
class Bridge {
  public:
    Bridge(std::string server, std::string slot) : server_(std::move(server)), slot_(std::move(slot)) {}

    // What the functions of ap/bridge.h do, in their order. The game calls them on one thread, menus ask on others.
    bool is_active();
    std::string current_advice();
    void connect();
    void end_frame();
    void report_check(const std::string& key);
    bool is_checked(const std::string& key);
    bool next_item(ReceivedItem& item);
    void note_item_given();
    bool has_item(const std::string& item_name);
    SlotOptions options();
    void report_goal();

    /// Writes what is not written yet, and says goodbye to the server.
    void end();

  private:
    void ensure_start();
    void save();
    void finish_saving();
    void on_event(const NetEvent& event);
    void advise(const std::string& advice);
    void on_packet(const NetEvent& event);
    void log_in(const nlohmann::json& packet);
    void begin(const nlohmann::json& packet);
    bool has_catalog_of(const nlohmann::json& slot_data);
    void change_session();
    void receive(const nlohmann::json& packet);
    void find_new_items();
    void send(const nlohmann::json& command);
    void send_goal();
    std::optional<s64> next_item_id() const;
    void note_given();

    std::mutex mutex_;  // for all below
    const std::string server_;
    const std::string slot_;
    std::string password_;
    Client client_;
    bool is_started_ = false;
    u64 link_ = 0;           // the client's current connection
    std::string seed_name_;  // of the room there
    bool online_ = false;    // it has accepted the slot
    std::string advice_;     // what the player has to put right

    bool active_ = false;  // a server has accepted the slot in this run
    Session session_;      // until then the last one
    SlotOptions options_;
    std::vector<s64> received_;  // the server's list of items
    std::deque<s64> new_items_;  // those of it that the session has not been given
    bool list_has_changed_ = false;
    std::vector<s64> pending_;  // locations checked before a server has accepted the slot
    bool is_changed_ = false;   // since the files were written

    std::atomic<bool> is_writing_ = false;
    std::atomic<bool> is_kept_ = true;  // the disk took them
};

}  // namespace ap
