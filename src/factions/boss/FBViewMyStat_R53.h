#pragma once
#include "superstars/Forward.h"
#include "ui/stack/UIScreen.h"

class BossItem;
class EntouragePreview;

// What the player's superstar is worth against the boss of his room, with all that helps it there: "fb_view_my_stat".
class FBViewMyStat_R53 : public UIScreen {
    COMPONENT(FBViewMyStat_R53, UIScreen)
public:
    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    static BuffList GetBuffsInBossBattle(const WrestlerItem& superstar, const BossItem& boss);

private:
    void PopulateFBPlayerBoost(const BossItem& boss);
    void PopulateScoutBoost();

    Ref<SceneObject> m_PlayerBoostPart, playerBoostPrefab, m_ScoutBoostPart, scoutBoostPrefab;
    Ref<EntouragePreview> figures;
};
