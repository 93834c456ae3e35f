#pragma once
#include "core/ControllerLoader.h"
#include "engine/core/Completion.h"
#include "engine/core/List.h"

class BattleMessageController_R33;
class Text;
class UITweenController;

// The messages that cross the fight: a move's name, an extra turn, a new opponent. Made from its template on first use.
class BattleMessagesController : public Component {
    COMPONENT(BattleMessagesController, Component)
public:
    static Ref<BattleMessagesController> Instance(); // none without its loader
    static bool HasInstance() { return bool(Instance()); }

    void ShowBannerPowerMove(bool hide); // `hide`: by itself, once it has been read
    void HideBannerPowerMove();
    void SetPowerMoveText(const std::string& text);
    void PlayPlayerSwitch();
    void PlayExtraTurn();
    void PlayWildCard();
    void PlayReshuffle();
    void ShowSubmission();
    void ShowSubmissionBreak();
    void ShowNewOpponent();
    bool IsAnnouncingChange() const; // of superstars
    void ShowOpponentTakingTurn();
    void HideOpponentTakingTurn();
    void ShowOpponentTurnBanner(bool show);
    void PlayPinned() {} // pins and saves have pictures of their own
    void PlayPartnerSave() {}
    const Ref<UITweenController>& GetExtraTurnTween() const { return ExtraTurn; }
    const Ref<UITweenController>& GetWildCardTween() const { return WildCard; }

    // The banners of broken gems.
    void PlayTextFX(int messageType, int brokenGems, bool isCascade, int cascadeLevel, Completion<> done);
    void EndTextFX();
    void ForceEnd();

    Ref<UITweenController> BannerPowerMoveShow, BannerPowerMoveHide, SpecialPlayerSwitch, ExtraTurn, Reshuffle, SubmissionShow,
        SpecialNewOpp, SubmissionBreak, WildCard, OppTakingTurnShow, OppTakingTurnHide;
    Ref<Text> PowerMoveText;
    List<Ref<Text>> extraTurnLabels; // the user's, the opponent's
    Ref<BattleMessageController_R33> battleMessageController_R33;
    Ref<SceneObject> OppTurnBanner;
};

CONTROLLER_LOADER(BattleMessagesLoader, BattleMessagesController, "Prefabs/UI_Battle_Messages")
