#include "pvp/PVPOpponentCarousel.h"

#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Text.h"
#include "pvp/LKOpponentData.h"
#include "pvp/PVPOpponentMatchTileScript.h"
#include "ui/PlaySound.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"

DESCRIBE(PVPOpponentCarousel)
{
    FIELDS(OpponentMatchPrefab)
    OPTIONAL_FIELDS(OpponentNumLabel, ScrollAutoStartDelay, ScrollAutoPauseDelay)
}

// ---- Who stands there

void PVPOpponentCarousel::PopulateOpponentsData(const List<Ptr<LKOpponentData>>& opponents)
{
    ShowTiles(opponents);
    OpponentMatchScroller->SetComponentEnabled(true);
    ScrollAuto();
}

void PVPOpponentCarousel::PopulateLockedOpponent(const Ptr<LKOpponentData>& opponent)
{
    ShowTiles({opponent});
    JumpTo(0);
    OpponentMatchScroller->SetComponentEnabled(false);
    onOpponentChanged();
}

void PVPOpponentCarousel::ShowTiles(const List<Ptr<LKOpponentData>>& opponents)
{
    mOpponentCount = opponents.Count();
    List<Ref<SceneObject>> shown;
    for (int i = 0; i < std::max(mOpponentCount, mOpponents.Count()); ++i) {
        if (i == mOpponents.Count())
            mOpponents.Add(Instantiate(OpponentMatchPrefab, &OpponentMatchParent->GetObject())->GetComponent<PVPOpponentMatchTileScript>());
        const Ref<PVPOpponentMatchTileScript>& tile = mOpponents[size_t(i)];
        Switch(tile, i < mOpponentCount);
        if (i >= mOpponentCount) continue;
        tile->onClickTalent = onClickTalent;
        tile->Populate(opponents[size_t(i)]);
        shown.Add(&tile->GetObject());
    }
    SetTiles(shown);
}

Ref<PVPOpponentMatchTileScript> PVPOpponentCarousel::Current() const
{
    return CurrentIndex() < mOpponentCount ? mOpponents[size_t(CurrentIndex())] : nullptr;
}

void PVPOpponentCarousel::UpdateCurrent()
{
    EndlessCarousel::UpdateCurrent();
    if (mOpponentCount > 0)
        Write(OpponentNumLabel, ZQXLocalization::Get("!!OPPOSITION") + " " + Grouped(CurrentIndex() + 1) + "/" + Grouped(mOpponentCount));
}

// ---- The presentation

void PVPOpponentCarousel::Stop()
{
    EndlessCarousel::Stop();
    mIsAutoEnabled = false;
}

void PVPOpponentCarousel::ScrollAuto()
{
    Stop();
    if (mOpponentCount == 0) return;
    mIsAutoEnabled = true;
    OpponentMatchScroller->StopMovement();
    OpponentMatchScroller->SetComponentEnabled(false);
    SetPlace(float(mOpponentCount));
    mScrollRout = StartRoutine(Present());
}

Routine PVPOpponentCarousel::Present()
{
    co_await Seconds(ScrollAutoStartDelay);
    for (int cell = mOpponentCount - 1; cell >= 0; --cell) {
        co_await BringToMiddle(cell, ScrollAutoSpeed);
        PlaySound("Sounds/Whoosh");
        co_await Seconds(ScrollAutoPauseDelay);
    }
    OpponentMatchScroller->SetComponentEnabled(true);
    mIsAutoEnabled = false;
    onOpponentChanged();
}
