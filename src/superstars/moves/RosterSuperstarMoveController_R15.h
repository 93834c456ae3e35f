#pragma once
#include "superstars/Forward.h"
#include "ui/stack/UITabScreen.h"

class MoveMiniTileScript;
class MoveTileCell;
class MultiViewScrollerController;
class MultiViewScrollerData;

// The moves of a superstar: those that it takes into battle, then all others. A tap leads to where one is trained.
class RosterSuperstarMoveController_R15 : public UITabScreen {
    COMPONENT(RosterSuperstarMoveController_R15, UITabScreen)
public:
    static constexpr char INFO_WRESTLER[] = "wrestler";

    void Populate(Ptr<ScreenInfo> info) override;
    void OnIntroFinished() override;

    const Ptr<WrestlerItem>& Wrestler() const { return mWrestler; }
    void OnClickMoveInfoTile(const Ptr<MoveTileCell>& cell);
    void OnMiniLockedTileClick(Ref<MoveMiniTileScript> tile);

    Ref<MultiViewScrollerController> mScroller;

private:
    void ListMoves();
    void AddHeading(const char* key);
    void AddMove(const Ptr<AbilityItem>& move, bool isUnlocked, int unlockStars);

    Ptr<WrestlerItem> mWrestler;
    List<Ptr<MultiViewScrollerData>> mMoveList;
    bool mSelected = false; // a move has been opened; the next fill allows another one
};
