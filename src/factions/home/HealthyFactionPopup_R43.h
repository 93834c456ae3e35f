#pragma once
#include "ui/stack/UIScreen.h"

class Image;
class RBEEventData;
class Sprite;
class Text;

// Leads players without a faction, or in a quiet one, to one where they can take part in contests. Parameter: "RBE_EVENT_FACTION", a
// contest of factions.
class HealthyFactionPopup_R43 : public UIScreen {
    COMPONENT(HealthyFactionPopup_R43, UIScreen)
public:
    // Once in a run of the game, and not again for a day. Only for those whom the server has chosen.
    static void ShowIfDue();

    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void Back() override;
    void OpenHealthyFactionView() { Leave(false); }
    void OpenQuickJoin() { Leave(true); }

private:
    void ShowBanner(const Ptr<RBEEventData>& contest); // none: one for all
    void PopulateEventReward(const Ptr<RBEEventData>& contest);
    void Leave(bool joinsQuickly);
    void OnAnswered(bool isGranted, bool joinsQuickly);

    Ref<Text> title, messageText;
    Ref<Image> bannerImage;
    Ref<SceneObject> rootReward, rewardTile, rewardGroup;
    Ptr<Sprite> m_usualBanner;
    bool m_isLeaving = false;
};
