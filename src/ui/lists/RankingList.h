#pragma once
#include "engine/core/Math.h"
#include "ui/lists/ScrollerController.h"

class Text;

// A ranking: a row for each place, a note in place of an empty list, and the player's own place below it, always in view.
// What the ranks earn is shown by a RankRewardList.
//
//     class DuelistTile : public RankTile { ... void Show(const Duelist& duelist); };         // writes all that a cell shows
//     ranking->ShowPlaces(duelists, &DuelistTile::Show);                                      // a list of them, by rank
//     ranking->ShowOwnPlace<DuelistTile>([&](DuelistTile& tile) { tile.Show(player); });      // or HideOwnPlace(): he has none
//
// Templates take `Prefabs/Campaign/Ranking` for all of it, and `Prefabs/Campaign/Rank` for a row.
class RankingList : public Component {
    COMPONENT(RankingList, Component)
public:
    template <class Entry, class Tile>
    void ShowPlaces(const List<Entry>& entries, void (Tile::*show)(const Entry& entry))
    {
        List<Ptr<ScrollerDataBase>> rows;
        for (const Entry& entry : entries)
            rows.Add(MakeRow([entry, show](ScrollerTileCellView& cell) {
                if (const Ref<Tile> tile = As<Tile>(Ref(&cell))) (tile.get()->*show)(entry);
            }));
        SetRows(rows);
    }
    template <class Tile, class Fill>
    void ShowOwnPlace(const Fill& fill)
    {
        if (const Ref<Tile> tile = playerRankSection ? playerRankSection->GetComponentBelow<Tile>(Inactive::Include) : nullptr) fill(*tile);
        SwitchOwnPlace(true);
    }
    void HideOwnPlace() { SwitchOwnPlace(false); }
    void MoveTo(int place); // counted from 0

    Ref<ScrollerController> scroller;
    Ref<SceneObject> playerRankSection, emptyNote;

protected:
    void SwitchOwnPlace(bool isShown);

private:
    static Ptr<ScrollerDataBase> MakeRow(Callback<ScrollerTileCellView&> fill);
    void SetRows(const List<Ptr<ScrollerDataBase>>& rows);
};

// A row of most rankings: the first three places have a medal, and their colour.
class RankTile : public ScrollerTileCellView {
    COMPONENT(RankTile, ScrollerTileCellView)
public:
    void ShowPlace(int rank, int64_t score);
    void ShowMedal(int rank); // below 1: none
    Color ColorOf(int rank) const;
    // Names come from other players: they are shown as written. Without a faction its label is hidden.
    static void ShowName(const Ref<Text>& label, std::string_view name);
    static void ShowFaction(const Ref<Text>& label, std::string_view name);

    Ref<Text> rankText, scoreText, userNameText, factionNameText;
    Ref<SceneObject> DefaultBGObj, GoldBGObj, SilverBGObj, BronzeBGObj;
    Color colorDefault, colorGold, colorSilver, colorBronze;
};
