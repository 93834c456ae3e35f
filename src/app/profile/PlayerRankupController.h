#pragma once
#include "engine/core/List.h"
#include "engine/scene/Component.h"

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
