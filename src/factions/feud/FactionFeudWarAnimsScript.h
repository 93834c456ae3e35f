#pragma once
#include "ui/stack/UIScreen.h"

class FactionFeudMatchup;
class FactionFeudMemberLineupTileScript;
class Image;
class Slider;
class Text;

// Announces the turns of a feud: an opponent is found, a brawl is over, the feud is over. Each is told once; the profile remembers it.
class FactionFeudWarAnimsScript : public UIScreen {
    COMPONENT(FactionFeudWarAnimsScript, UIScreen)
public:
    static constexpr const char* templateName = "frontEnd_factionFeud_warAnims";
    ENUM_IN_CLASS(WarAnimModes, OPPONENT_FOUND = 0, END_OF_BRAWL, END_OF_FEUD)

    static bool Show(WarAnimModes mode, const std::string& id); // of the brawl or the feud; always true
    static bool ShowEndOfFeud();                                // if one has ended since, and the player hasn't seen it

    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void PostPush() override;
    void OnClickTap();

private:
    Routine Tell();
    Routine TellOfOpponent();
    Routine TellOfBrawl();
    Routine TellOfFeud();
    void ShowTeams(const FactionFeudMatchup& own, const FactionFeudMatchup& others);
    Routine ShowMembers(Ptr<FactionFeudMatchup> team, bool isAlly);

    WarAnimModes animMode = WarAnimModes::OPPONENT_FOUND;
    bool m_mayGo = false; // all is told
    bool m_isTapped = false;

    // Parts of the template
    Ref<Text> val_Title, val_TrophyPlace, val_TrophyDesc, val_Timer, factionName, allyFactionName, oppFactionName, allyScore, oppScore;
    Ref<Text> factionFacts, allyFacts, oppFacts, val_TotalWarScore;
    Ref<Image> factionIcon, allyFactionIcon, oppFactionIcon, TophyArt;
    Ref<Slider> tug;
    Ref<SceneObject> versus, scores, members, faction, rewardsBlock, rewardsInMail, rewardList, rewardTilePrefab, tapToContinue, timer;
    Ref<SceneObject> allyTilePrefab, oppTilePrefab;
};
