#pragma once
#include "superstars/Forward.h"
#include "ui/stack/UITabScreen.h"

class MoveTileCell;
class MultiViewScrollerController;

// The moves of a superstar: those that it takes into battle, then all others. A tap leads to where one is trained.
class RosterSuperstarMoveController_R15 : public UITabScreen {
    COMPONENT(RosterSuperstarMoveController_R15, UITabScreen)
public:
    static constexpr char INFO_WRESTLER[] = "wrestler";

    void Populate(Ptr<ScreenInfo> info) override;
    void OnIntroFinished() override;

    const Ptr<WrestlerItem>& Wrestler() const { return mWrestler; }

    Ref<MultiViewScrollerController> mScroller;

private:
    Ptr<WrestlerItem> mWrestler;
};
