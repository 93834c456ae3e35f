#pragma once
#include "ui/stack/UIScreen.h"

class Animator;
class Image;
class LeagueFeatureTile_r42;
class LeagueHub_r42;
class PlayerLeagueData;
class Sprite;
class Text;
struct LeagueOpening;

// The player has reached another league: first its rewards, then what it opens. After that an offer may come, which is made but once.
// Parameter: "leagueHub", the screen below, if it was there.
class LeagueUpRewardController : public UIScreen {
    COMPONENT(LeagueUpRewardController, UIScreen)
public:
    static void Celebrate(const Ref<LeagueHub_r42>& hub = nullptr);

    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void Back() override; // only its button leads on

    void Populate(const PlayerLeagueData& league);
    void SwapLeagueRank(); // by the animation, when the number turns
    void OnClickRevealFeature();
    void OnClickEnd();

private:
    using Tiles = List<Ref<LeagueFeatureTile_r42>>;
    void AddFeatureItem(const LeagueOpening& opening);
    Routine CR_RevealIteam(Tiles tiles, float interval, float delay, std::string state, Callback<> before);
    void TellFeatures();

    Tiles listReward, listFeature;
    int achievedLeagueRank = 0;
    bool isRevealdFeature = false, m_isEnding = false;
    Ref<LeagueHub_r42> leagueHub;
    RoutineHandle m_revealing;

    // ---- Template
    Ref<Text> leagueRankText, leagueUpRankText;
    Ref<LeagueFeatureTile_r42> featureTile, rewardTile; // the reward's also carries a RewardTileScript
    Ref<SceneObject> featureUnlockContainer, rewardContainer, textNoFeatureUnlock, rewardGroup, featureGroup;
    Ref<Animator> revealLeagueAnimator;
    Ref<Image> leagueIcon;
    Ptr<Sprite> leagueIconSprite, leagueIconSpriteNew; // of low and of high leagues
};
