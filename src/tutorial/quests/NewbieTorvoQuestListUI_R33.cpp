#include "tutorial/quests/NewbieTorvoQuestListUI_R33.h"

#include "app/profile/PlayerInfoScript.h"
#include "core/Follow.h"
#include "core/OptionalFields.h"
#include "engine/core/Sort.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/RectTransform.h"
#include "events/SeasonEvents.h"
#include "superstars/figures/FigurePicture.h"
#include "tutorial/NewbieTorvoQuest_R33.h"
#include "tutorial/quests/NewbieTorvoQuestTile_R33.h"
#include "ui/stack/ScreenFacts.h"
#include "ui/TemplateParts.h"

using List_ = NewbieTorvoQuestListUI_R33;

DESCRIBE(NewbieTorvoQuestListUI_R33)
{
    TEMPLATE("Prefabs/frontEnd_newbie_torvoquest_list_r33");
    FIELDS(scrollerContentParent, tilePrefab)
    OPTIONAL_FIELDS(greeter)
}
static const ScreenFacts s_facts("frontEnd_newbie_torvoquest_list_r33", {.barWhenItComes = TitleBarStays::Always});

void List_::OnEnabled() { Follow(this, ICMultiplayerEvent::onGetNewbieTorvoQuestHistorySuccess, &List_::RefreshUI); }

Routine List_::PushRoutine(Ptr<ScreenInfo> info)
{
    Empty(scrollerContentParent);
    torvoQuestTileDict.clear();
    mTorvoQuestList.clear();
    for (const auto& [id, quest] : PlayerInfoScript::Instance()->AllTorvoQuestData) mTorvoQuestList.Add(quest);
    StableSort(mTorvoQuestList, [](const auto& a, const auto& b) { return a->Order < b->Order; });
    for (const Ptr<NewbieTorvoQuest_R33>& quest : mTorvoQuestList) {
        const Ref<NewbieTorvoQuestTile_R33> tile = Instantiate(tilePrefab, scrollerContentParent->GetObject());
        tile->Populate(
            quest, NewbieTorvoQuestTile_R33::Place::List, Bind(this, &List_::FocusOnTheActiveQuest), Bind(this, &List_::OnClickHelpButton));
        torvoQuestTileDict.Set(quest->ID, tile);
    }
    if (greeter) {
        greeter->SetLook(FighterLook::Referee());
        greeter->Play("TalkBoth");
    }
    FocusOnTheActiveQuest();
    co_await UIScreen::PushRoutine(info);
}

void List_::RefreshUI()
{
    for (const Ptr<NewbieTorvoQuest_R33>& quest : mTorvoQuestList) {
        const Ref<NewbieTorvoQuestTile_R33> tile = torvoQuestTileDict.Get(quest->ID);
        if (tile && tile->IsModifiedData(*quest)) tile->Populate(quest, NewbieTorvoQuestTile_R33::Place::List);
    }
}

// What is done stands above it, out of the way.
void List_::FocusOnTheActiveQuest()
{
    constexpr float kStep = 154, LimitedBottomPosition = 1348;
    int first = 0;
    while (first < mTorvoQuestList.Count() - 2 && !mTorvoQuestList[size_t(first)]->IsActive()) ++first;
    const Vector2 place = scrollerContentParent->GetAnchoredPosition();
    scrollerContentParent->SetAnchoredPosition({place.x, std::min(float(first) * kStep, LimitedBottomPosition)});
}
