#include "social/PubNubManager.h"
#include "engine/core/NotBuilt.h"

DESCRIBE(PubNubManager) {}

void PubNubManager::SettingLoaded(const Value& settings) { NOT_BUILT(); }
void PubNubManager::Subscribe(const std::string& channel, Callback<const std::string&, int64_t> onMessage, Callback<const std::string&> onConnected, double threshold, Callback<> onUnsubscribed) { NOT_BUILT(); }
void PubNubManager::ForceResubscribe() { NOT_BUILT(); }
void PubNubManager::ChangeUUID(const std::string& id) { NOT_BUILT(); }
