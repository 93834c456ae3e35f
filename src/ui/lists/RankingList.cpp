#include "ui/lists/RankingList.h"

#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/ui/Text.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"

DESCRIBE(RankingList) { OPTIONAL_FIELDS(scroller, playerRankSection, emptyNote) }

DESCRIBE(RankTile)
{
    OPTIONAL_FIELDS(rankText, scoreText, userNameText, factionNameText, DefaultBGObj, GoldBGObj, SilverBGObj, BronzeBGObj)
    FIELDS(colorDefault, colorGold, colorSilver, colorBronze)
}

Ptr<ScrollerDataBase> RankingList::MakeRow(Callback<ScrollerTileCellView&> fill)
{
    const auto row = New<ScrollerDataBase>();
    row->DataPopulateCallback = [fill = std::move(fill)](const Ref<ScrollerTileCellView>& cell, const Ptr<ScrollerDataBase>&,
                                    const Ref<SceneObject>&) { fill(*cell); };
    return row;
}

void RankingList::SetRows(const List<Ptr<ScrollerDataBase>>& rows)
{
    Switch(emptyNote, rows.empty());
    if (!scroller) return;
    scroller->SetData(rows);
    scroller->Reset();
}

void RankingList::MoveTo(int place)
{
    if (scroller && place >= 0 && place < scroller->GetData().Count()) scroller->CenteringCell(scroller->GetData()[size_t(place)]);
}

void RankingList::SwitchOwnPlace(bool isShown) { Switch(playerRankSection, isShown); }

// ---- A row

void RankTile::ShowPlace(int rank, int64_t score)
{
    Write(rankText, Grouped(rank));
    Write(scoreText, ZQXLocalization::GetFormattedNumber(score));
    ShowMedal(rank);
}

void RankTile::ShowMedal(int rank)
{
    Switch(GoldBGObj, rank == 1);
    Switch(SilverBGObj, rank == 2);
    Switch(BronzeBGObj, rank == 3);
    Switch(DefaultBGObj, rank < 1 || rank > 3);
}
Color RankTile::ColorOf(int rank) const { return rank == 1 ? colorGold : rank == 2 ? colorSilver : rank == 3 ? colorBronze : colorDefault; }

void RankTile::ShowName(const Ref<Text>& label, std::string_view name)
{
    if (label) label->SetText(Text::Literal(std::string(name)));
}
void RankTile::ShowFaction(const Ref<Text>& label, std::string_view name)
{
    const bool isThere = !name.empty() && name != "No-Syndicate";
    Switch(label, isThere);
    if (isThere) ShowName(label, name);
}
