#pragma once
#include "core/Singleton.h"
#include "engine/core/Routine.h"

#include <optional>

class ChapterData;
class ScreenInfo;

enum class MenuType : int;

// Where links of one kind lead. The feature says it in its own source; the text is what stands behind the name, if anything:
//
//     static const DeepLinkTarget s_postcards("postcards", [](const std::string& id) { OpenPostcard(id); }); // dat.Action.postcards/12
class DeepLinkTarget {
public:
    using Open = void (*)(const std::string& rest);
    DeepLinkTarget(const char* action, Open open);
    static bool Follow(std::string_view uri); // false when nobody knows it
};

// Carries the player to where a link, a notification or a tile points.
class DeepLinkManager : public Singleton<DeepLinkManager> {
    COMPONENT(DeepLinkManager, Singleton<DeepLinkManager>)
public:
    void HandleOnDeepLinkRequested(const std::string& uri, bool shade = true);
    void StartDeepLinkJump(bool shade);
    void StartMenuTransition(MenuType menu, bool shade = true);
    void ClearTransition();
    // They say where the next jump goes.
    void JumpToPvPTournament(const std::string& tournamentId = {});
    void JumpToPvEChapter(
        const Ptr<ChapterData>& chapter, const std::string& questId, int difficulty, bool openPreparation); // -1: the present one
    void JumpToGacha(const std::string& eventId = {}); // without an event only to the list of loot
    void JumpToFactionShop(const std::string& shopId, const std::string& rewardId);
    void JumpToStipulationStore(const std::string& currencyId, const std::string& shopId, const std::string& rewardId);
    void SetFactionBossDeeplinkData(const std::string& roomId, const std::string& type);
    bool IsDeepLinkOpeningPVE();
    bool IsDeeplinkOpeningQuest() const; // the map leaves the choice to it
    static bool IsJumping() { return HasInstance() && Instance()->JumpActive; }

    std::string CachedTargetURI;
    bool JumpActive = false;
    bool isPreviousBattleTimeout = false;

private:
    // A quest of the campaign to which the next jump leads.
    struct QuestJump {
        Ptr<ChapterData> chapter;
        std::string quest; // empty: only the map
        bool openPreparation = false;
    };
    // A screen that opens above whatever is there.
    struct ScreenJump {
        std::string screen;
        Ptr<ScreenInfo> info;
    };
    Routine OpenMenuSequence(MenuType menu, bool shade);
    Routine OpenScreenSequence(ScreenJump jump, bool shade);
    Routine OpenPvEQuestSequence(QuestJump jump, bool shade);
    Routine OpenGachaTileSequence(std::string eventId, bool shade);

    QuestJump m_questJump;
    std::optional<std::string> m_gachaJump; // the event
    std::optional<ScreenJump> m_screenJump;
};
