#include "items/belts/RosterSuperStarBeltStatsController.h"

#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/scene/Transform.h"
#include "engine/ui/Image.h"
#include "engine/ui/LayoutElement.h"
#include "engine/ui/Text.h"
#include "items/belts/BeltBonusData.h"
#include "items/belts/BeltItem_R39.h"
#include "items/belts/BeltScreens.h"
#include "items/belts/plates/RuneEffectData.h"
#include "items/belts/plates/RuneItem_R39.h"
#include "items/belts/plates/RuneSetData.h"
#include "items/belts/RosterSuperStarBeltController.h"
#include "ui/TemplateParts.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(CellviewRosterSuperStarBeltStatsTitle)
{
    TEMPLATE("Prefabs/Belts/StatsTitle");
    FIELDS(title)
}
DESCRIBE(CellviewRosterSuperStarBeltEffect)
{
    TEMPLATE("Prefabs/Belts/StatsEffect");
    FIELDS(desc, icon)
}
DESCRIBE(RosterSuperStarBeltStatsController)
{
    FIELDS(scroller, superStarBeltController, rootRect, lblBtnStats)
    OPTIONAL_FIELDS(iconBtnStats, tweenShowStats, tweenHideStats)
    BUTTONS(OnChangeBeltStatsStateClicked)
}

// ---- Rows

void CellviewRosterSuperStarBeltStatsTitle::SetData(const SSRosterBeltStatsTitleData& row) { Write(title, row.title); }

void CellviewRosterSuperStarBeltEffect::SetData(const SSRosterBeltStatsEffectData& row)
{
    Write(desc, row.effectDesc);
    ShowPicture(row.effectIcon, icon);
}

static void FillCell(Ref<ScrollerTileCellView>, Ptr<ScrollerDataBase> row, Ref<SceneObject> cell)
{
    if (const auto title = As<SSRosterBeltStatsTitleData>(row))
        cell->GetComponent<CellviewRosterSuperStarBeltStatsTitle>()->SetData(*title);
    if (const auto effect = As<SSRosterBeltStatsEffectData>(row)) cell->GetComponent<CellviewRosterSuperStarBeltEffect>()->SetData(*effect);
}

template <class Row>
static Ptr<Row> AddRow(List<Ptr<ScrollerDataBase>>& rows)
{
    const auto row = New<Row>();
    row->DataPopulateCallback = &FillCell;
    rows.Add(row);
    return row;
}

void RosterSuperStarBeltStatsController::AddTitle(const std::string& title) { AddRow<SSRosterBeltStatsTitleData>(data)->title = title; }
void RosterSuperStarBeltStatsController::AddTitleKey(std::string_view key) { AddTitle(ZQXLocalization::Get(key)); }
void RosterSuperStarBeltStatsController::AddLine() { AddRow<SSRosterBeltStatsLineData>(data); }
void RosterSuperStarBeltStatsController::AddEffect(Rows& rows, const std::string& desc, const std::string& icon)
{
    const auto row = AddRow<SSRosterBeltStatsEffectData>(rows);
    row->effectDesc = desc;
    row->effectIcon = icon;
    ++totalEffect;
}

// ---- What the belt does

void RosterSuperStarBeltStatsController::Populate(const BeltItem_R39& belt)
{
    data = {};
    totalEffect = 0;
    AddTitle(belt.Name);
    AddLine();
    AddRunes(belt, AddBeltBonuses(belt));
    scroller->SetData(data);
    scroller->Reset();
    constexpr float kMargin = 50, kHighest = 682;
    float height = kMargin;
    for (int i = 0; i < data.Count(); ++i) height += scroller->GetCellViewSize(*scroller->myScroller, i);
    rootRect->SetMinHeight(std::min(height, kHighest));
}

bool RosterSuperStarBeltStatsController::AddBeltBonuses(const BeltItem_R39& belt)
{
    const Ptr<NonBuffRuneEffectData> bonus = belt.beltBonus ? belt.beltBonus->EffectData() : nullptr;
    if (bonus) AddEffect(data, belt.beltBonus->Name(), bonus->Texture);
    for (const auto& [set, count] : belt.RuneSets)
        if (const Ptr<NonBuffRuneEffectData> effect = set->RuneSetEffectData()) AddEffect(data, effect->GetDesc(count), effect->Texture);
    return totalEffect > 0;
}

void RosterSuperStarBeltStatsController::AddRunes(const BeltItem_R39& belt, bool hasBeltBonuses)
{
    Rows buffs, skills;
    bool hasSkills = false;
    for (const Ptr<RuneItem_R39>& rune : belt.GetRuneItems()) {
        if (!rune->data) continue;
        if (rune->Type == RuneType::Buff) {
            if (const Ptr<BuffRuneEffectData> effect = rune->data->PrimaryEffect())
                AddEffect(buffs, effect->Name() + " " + effect->ValueText(rune->PrimaryEffectValue()));
            for (const SecondEffectData& extra : rune->data->SecondEffects())
                if (const Ptr<BuffRuneEffectData> effect = extra.EffectData())
                    AddEffect(buffs, effect->Name() + " " + effect->ValueText(extra.Value));
            continue;
        }
        for (const std::string& id : rune->data->EffectsID) {
            hasSkills = true;
            if (const Ptr<NonBuffRuneEffectData> effect = NonBuffRuneEffectDataManager_R39::Instance().GetData(id))
                AddEffect(skills, effect->GetDesc(1));
        }
    }
    if (buffs.empty() && !hasBeltBonuses) {
        AddTitleKey("!!R39_BELT_STATS_NO_BONUSES_TITLE"); // of neither kind
    } else {
        if (!hasBeltBonuses) AddTitleKey("!!R39_BELT_STATS_NO_BELT_BONUSES_TITLE");
        AddLine();
        AddTitleKey(buffs.empty() ? "!!R39_BELT_STATS_NO_RUNE_BONUSES_TITLE" : "!!R39_BELT_STATS_RUNE_BONUSES_TITLE");
        data.AddAll(buffs);
    }
    AddLine();
    AddTitleKey(hasSkills ? "!!R39_BELT_STATS_SKILL_RUNE_BONUSES_TITLE" : "!!R39_BELT_STATS_NO_SKILL_RUNE_BONUSES_TITLE");
    data.AddAll(skills);
}

// ---- Coming and going

void RosterSuperStarBeltStatsController::OnChangeBeltStatsStateClicked()
{
    const Ptr<BeltItem_R39>& belt = superStarBeltController->BeltEquipped();
    if (!belt) return;
    if (isStatsShown) return Hide();
    Show(true);
    Populate(*belt);
    PlayTween(tweenShowStats);
}

void RosterSuperStarBeltStatsController::Hide()
{
    if (!isStatsShown) return;
    Show(false);
    PlayTween(tweenHideStats);
}

void RosterSuperStarBeltStatsController::Show(bool shown)
{
    isStatsShown = shown;
    Switch(rootRect, shown);
    superStarBeltController->ShowBeltItself(!shown);
    Write(lblBtnStats,
        shown ? ZQXLocalization::Get("!!R39_BELT_BTN_STATS_HIDE") : ZQXLocalization::Fill("!!R39_BELT_BTN_STATS_SHOW", totalEffect));
    if (iconBtnStats) iconBtnStats->GetTransform().SetLocalScale({shown ? 1.0f : -1.0f, 1, 1});
}
