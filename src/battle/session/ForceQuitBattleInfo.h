#pragma once
#include "app/startup/SceneFlowManager.h"

#include <optional>

// Why a battle was left for something else, and what the results then offer.
struct ForceQuitBattleInfo {
    ENUM_IN_CLASS(Reason, FactionBossInvitation = 0)
    struct PostMatchButtonData {
        std::string sprite; // one of the shared button sprites
        std::string text;
    };

    Reason reason = Reason::FactionBossInvitation;
    SceneFlowManager::ReturnLocation returnLocation = SceneFlowManager::ReturnLocation::NotSet;
    std::optional<PostMatchButtonData> bigButtonData, smallButtonData;
    std::string info; // handed to the place of return
};
