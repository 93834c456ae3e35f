#pragma once
#include <string>

struct TrackUIData_R49;

// Screens that are shown, and what is tapped there.
namespace LKAnalyticsManager {
void TrackDebugEvent(const std::string& key, const std::string& value);
void TrackUI(const TrackUIData_R49& data, bool countsStep); // of its flow
void TrackUserInterface(const std::string& name);
void TrackTermOfUseToast(bool shown);
void TrackQuestFailForLeanPlum(); // the one that the player has just fought for
void TriggerInterstitialForLeanPlum(const std::string& trigger, const std::string& name, const std::string& value);
} // namespace LKAnalyticsManager
