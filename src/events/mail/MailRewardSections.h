#pragma once
#include "engine/core/Value.h"
#include "events/mail/MailBaseTileScript.h"

class GreyOut;
class MailRewardController_R34;
class MailRewardHeaderRowData;
class MailRewardRewardItemTileScript;
class MailRewardRowData;
class MailRewardTileCell;

// The heading of belts, plates or others that found no room. Those that are chosen there can be sold.
class MailRewardHeader_R54 : public Component {
    COMPONENT(MailRewardHeader_R54, Component)
public:
    void Populate(const Ptr<MailRewardHeaderRowData>& row, const Ref<MailRewardController_R34>& owner);
    void UpdateButtonStatus();
    void UpdateInventoryStatus(); // how many there are, and for how many there is room
    void OnSelectAllClicked();
    void OnSellAllClicked(); // asks first
    void OnConfirmSellAll();
    void OnCellSelected() { UpdateButtonStatus(); }
    void OnExtendInventory() { UpdateInventoryStatus(); }
    bool IsBeltRuneSection() const;
    const Ptr<MailRewardHeaderRowData>& Data() const { return data; }
    static int GetBeltSellingPrice(const Value& belt); // 0 for what the tables lack; so is the other
    static int GetRuneSellingPrice(const Value& rune);

    Ref<SceneObject> selectAllBtn, sellAllBtn;
    Ref<GreyOut> sellBtnEffect; // nothing is chosen
    Ref<ZQXText> title, selectAllTxt, invenStatusTxt;

private:
    Ref<MailRewardController_R34> controller;
    Ptr<MailRewardHeaderRowData> data;
};

// A belt or plate in a row.
class MailRewardCell_R54 : public MailBaseTileScript_R54 {
    COMPONENT(MailRewardCell_R54, MailBaseTileScript_R54)
public:
    void Populate(const Ref<MailRewardController_R34>& owner, const Ptr<MailRewardTileCell>& row);
    void OnClicked() override; // explains it
    void OnCheckMarkClicked();
    void UpdateCheckMark();

    Ref<SceneObject> itemTemplate, itemParent;

private:
    Ref<MailRewardController_R34> controller;
    Ptr<MailRewardTileCell> data;
    Ref<MailRewardRewardItemTileScript> itemScript;
};

class MailRewardRow_R54 : public Component {
    COMPONENT(MailRewardRow_R54, Component)
public:
    void Populate(const Ref<MailRewardController_R34>& owner, const Ptr<MailRewardRowData>& row);
    Ref<MailRewardCell_R54> GetCell(size_t slot, bool create);
    void OnSelectAll(); // the cells have changed
    const Ptr<MailRewardRowData>& Data() const { return data; }

    List<Ref<SceneObject>> slots;
    Ref<MailRewardCell_R54> cellPrefab;

private:
    Ptr<MailRewardRowData> data;
    List<Ref<MailRewardCell_R54>> cells; // one for each slot; made when it is first needed
};
