#pragma once
#include "engine/core/Enum.h"
#include "engine/ui/RecyclingList.h"

class Button;
class Image;
class LaurelTabContentController_r42;
class Text;
class UITweenController;
enum class LaurelSide;

// A row of the track.
class LaurelTabScrollerData : public Shared {};

class LaurelTabScrollerHeaderData : public LaurelTabScrollerData {}; // parts the rows before it from those behind it

class LaurelTabScrollerRewardTileData : public LaurelTabScrollerData { // a milestone
public:
    ENUM_IN_CLASS(LaurelRewardIndexState, First = 0, Middle, Last)

    int rewardIndex = 0, reachPoint = 0;
    bool isClaimable = false; // when the list was built
    LaurelRewardIndexState rewardIndexState = LaurelRewardIndexState::Middle;
};

class LaurelTabScrollerCellView : public RecyclingCell {
    COMPONENT(LaurelTabScrollerCellView, RecyclingCell)
public:
    virtual void SetData(const Ptr<LaurelTabScrollerData>& row) = 0;

    Ref<LaurelTabContentController_r42> content;
};

class LaurelTabScrollerRewardHeaderCellView : public LaurelTabScrollerCellView {
    COMPONENT(LaurelTabScrollerRewardHeaderCellView, LaurelTabScrollerCellView)
public:
    void SetData(const Ptr<LaurelTabScrollerData>&) override {}
};

// What a milestone gives to one side.
struct LaurelRewardSide {
    RECORD(LaurelRewardSide)
    void Show(int milestone, LaurelSide side, const Ref<SceneObject>& tilePrefab);

    Ref<SceneObject> root, prizes, several, claimable, glow, claimed, lock; // `several`: in place of tiles that would have no room
    Ref<Button> button;
    Ref<UITweenController> flyOut;
};

// A milestone with its rewards on both sides, and the part of the way that leads past it. A tap tells what a side holds.
class LaurelTabScrollerRewardTileCellView : public LaurelTabScrollerCellView {
    COMPONENT(LaurelTabScrollerRewardTileCellView, LaurelTabScrollerCellView)
public:
    static float FillOf(int points, int from, int to); // of a piece of the way

    void SetData(const Ptr<LaurelTabScrollerData>& row) override;
    void OnCurrencyClicked();
    void OnNormalRewardClicked() { OnLaurelRewardClicked(LaurelSide{0}); }
    void OnPremiumRewardClicked() { OnLaurelRewardClicked(LaurelSide{1}); }
    virtual void OnLaurelRewardClicked(LaurelSide side);

protected:
    LaurelRewardSide& Side(LaurelSide side) { return side == LaurelSide{0} ? normal : premium; }

    Ptr<LaurelTabScrollerRewardTileData> data;
    LaurelRewardSide normal, premium;

private:
    void ShowWay();

    Ref<Text> reachPoint;
    Ref<Image> stone;
    Color reached, ahead;
    Ref<SceneObject> upperLine, lowerLine;
    Ref<Image> upperFill, lowerFill;
    Ref<SceneObject> tilePrefab; // with a RewardTileScript below
};

// One with something to claim, which a tap does.
class LaurelTabScrollerRewardClaimableTileCellView : public LaurelTabScrollerRewardTileCellView {
    COMPONENT(LaurelTabScrollerRewardClaimableTileCellView, LaurelTabScrollerRewardTileCellView)
public:
    void SetData(const Ptr<LaurelTabScrollerData>& row) override;
    void OnLaurelRewardClicked(LaurelSide side) override;

private:
    void OnClaimed(bool ok, int milestone, LaurelSide side);
};
