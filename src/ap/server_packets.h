// Logs into the multiworld room, keeps the list of received items and sends checks and the goal.
#pragma once

#include <deque>
#include <mutex>
#include <optional>
#include <string>
#include <vector>

#include "ap/bridge.h"
#include "ap/client.h"
#include "ap/session_files.h"

namespace vexa::ap {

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
    bool Active();
    std::string CurrentAdvice();
    void Frame();
    void EndFrame();
    void Location(const std::string& key);
    bool Checked(const std::string& key);
    bool NextItem(ReceivedItem& item);
    void ItemGiven();
    bool Has(const std::string& item_name);
    SlotOptions Options();
    void Goal();

    /// Writes what is not written yet, and says goodbye to the server.
    void End();

  private:
    void EnsureInit();
    void Save();
    void OnEvent(const NetEvent& event);
    void Advise(const std::string& advice);
    void OnPacket(const NetEvent& event);
    void LogIn(const nlohmann::json& packet);
    void Begin(const nlohmann::json& packet);
    void Receive(const nlohmann::json& packet);
    void FindNewItems();
    void Send(const nlohmann::json& command);
    void SendGoal();
    std::optional<s64> NextItemId() const;
    void NoteGiven();

    std::mutex mutex_;  // for all below
    const std::string server_;
    const std::string slot_;
    std::string password_;
    Client client_;
    bool is_started_ = false;
    u64 link_ = 0;           // the client's current connection
    std::string seed_name_;  // of the room there
    bool online_ = false;    // it has accepted the slot
    std::string advice_;     // for the player, while he can't get in

    bool active_ = false;  // a server has accepted the slot in this run
    Session session_;      // until then the last one
    SlotOptions options_;
    std::vector<s64> received_;  // the server's list of items
    std::deque<s64> new_items_;  // those of it that the session has not been given
    bool list_has_changed_ = false;
    std::vector<s64> pending_;  // locations checked before a server has accepted the slot
    bool is_changed_ = false;   // since the files were written
};

}  // namespace vexa::ap
