#pragma once
#include "ui/stack/UIScreen.h"

class LKBattleLog;
class LKBattleLogEntry;
class LKOpponentData;
class RankingList;
class UITweenController;

// What has happened at the player's door while he was away, and his own attacks. Push it with the first of both:
//     {"defensiveBattleLog", log}
class PVPBattleLogController : public UIScreen {
    COMPONENT(PVPBattleLogController, UIScreen)
public:
    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void OnEnabled() override;

    void OnClickDefensive();
    void OnClickOffensive(); // asks the server the first time
    void AskForRevenge(const Ptr<LKBattleLogEntry>& entry);

    // Parts of the template
    Ref<RankingList> battles;
    Ref<UITweenController> HideList, ShowList; // around a change of tab

private:
    void Populate();
    void ChangeList();
    void OnLog(const Ptr<LKBattleLog>& log);
    void OnNoLog(int);
    void OnRevenge(const Ptr<LKOpponentData>& opponent);
    void OnNoRevenge(int code);

    Ptr<LKBattleLog> m_defences, m_attacks;
    Ptr<LKBattleLogEntry> m_revenge; // asked for last
    bool m_isDefence = true;         // which tab is open
};
