#pragma once
#include "engine/core/List.h"
#include "engine/core/Math.h"
#include "engine/core/Ptr.h"
#include "engine/scene/Component.h"
#include "items/posters/MomentPosterFilterType.h"

class DropDownMenu;
class Image;
class MomentPosterInventoryScrollerData;
class MomentPosterItem;
class MultiViewScrollerController;
class ScrollerDataBase;
class ScrollerTileCellView;
class Text;
class Transform;

// The roster's page of moment posters: first those with which something can be done, then those that are still to be found.
class MomentPosterInventoryController_R57 : public Component {
    COMPONENT(MomentPosterInventoryController_R57, Component)
public:
    static inline Ref<MomentPosterInventoryController_R57> Instance; // the page made last

    void Populate(bool shouldReverse);  // also turns the player's list round, which orders equal posters
    void CheckAutoConvertTokenToCoin(); // offers to change tokens that have no use any more
    void OnFocus() { Populate(false); }
    void OnFocus(const std::string& previousScreenShortName);
    void RefreshOnFocus();
    Vector2 GetCoinIconPosition() const; // in the world

    void OnClickReserveButton(); // turns the order round
    void OnClickSelectMomentPosterFilterTypeOpen();
    void OnClickSelectMomentPosterFilterType(int index);
    void OnClickMomentCoin();
    void OnClickBoostsButton();

    void OnCreated() override;
    void OnEnabled() override;
    void OnDestroyed() override;

    MomentPosterFilterType mSelectFilterType = MomentPosterFilterType::Rarity;
    bool isDecendingSort = true;

    // Parts of the template
    Ref<MultiViewScrollerController> scroller;
    Ref<DropDownMenu> filterMenu;
    Ref<Text> filterText, momentCoinText;
    Ref<Transform> sortArrow;
    Ref<SceneObject> momentCoinTarget;
    Ref<Image> momentCoinIcon;

private:
    void OnPostersReplaced() { Populate(false); }
    void AddPosters(const List<Ptr<MomentPosterItem>>& posters);
    template <class Row>
    Ptr<Row> AddRow();
    void PopulateCell(Ref<ScrollerTileCellView>, Ptr<ScrollerDataBase> row, Ref<SceneObject> cell);

    List<Ptr<MomentPosterInventoryScrollerData>> m_rows;
};
