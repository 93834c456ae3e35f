#pragma once
#include "core/Singleton.h"
#include "engine/core/List.h"

class AudioClip;
class GameNoticeNode;
class PlayerRankRewardsData;
class Text;
class UITweenController;

// Shows what a new rank of the player brings. Nothing else takes touches until it is closed, which completes its notice.
class PlayerRankupController : public Component {
    COMPONENT(PlayerRankupController, Component)
public:
    void ShowReward(const Ptr<GameNoticeNode>& node, const Ptr<PlayerRankRewardsData>& reward);
    void OnClickClose();
    void OnAnimationFinish();
    void InputLockExceptThis(bool shouldLock);
    void PlayErrorSound();

    void OnFirstFrame() override;
    void OnDestroyed() override;

    Ref<UITweenController> ShowTween, HideTween;
    Ptr<GameNoticeNode> mNoticeNode;
    Ptr<PlayerRankRewardsData> mReward;
    Ref<SceneObject> TilePrefab;
    List<Ref<SceneObject>> TileGrid;
    float mTilePreferredHeight = 70;
    Ref<Text> mRankText, mDescriptionText, mHardCurrencyText;
    Ref<SceneObject> mNewItemRoot;
    Ptr<AudioClip> UIErrorSound;
};

// Makes the panel when it is needed.
class PlayerRankupControllerLoader : public Singleton<PlayerRankupControllerLoader> {
    COMPONENT(PlayerRankupControllerLoader, Singleton<PlayerRankupControllerLoader>)
public:
    const Ref<PlayerRankupController>& GetController();
    void DestroyController();

    Ref<PlayerRankupController> theController;
    std::string prefabName = "Prefabs/UI_PlayerRankup";
};

// The number of a league with its emblem; on the player's own a tap opens the league hub.
class PlayerProfileLeagueRank : public Component {
    COMPONENT(PlayerProfileLeagueRank, Component)
public:
    void LoadLeague(int currentLeagueLevel);
    void LoadOtherPlayerLeague(int league);
    void OnLeagueIconClick();

    void OnFirstFrame() override;

    Ref<Text> LeagueRank;
    Ref<class Image> LeagueIcon;
    List<Ptr<class Sprite>> LeagueIconSprite; // for the lower leagues, for the higher ones
    int league = 0;
    bool otherPlayer = false;
};
