#pragma once
#include "engine/core/Enum.h"
#include "ui/lists/MultiViewScrollerController.h"

class LKNotificationGeneralReward;
class MailData;

// What the lists of mail are made of.

class MailBaseCell : public MultiViewScrollerData {
public:
    std::string GetPrefabName() const override { return ""; }

    Ptr<::MailData> MailData;
    bool Selected = false;
};

class MailMessageTileCell : public MailBaseCell {};

class MailRewardTileCell;

// The heading of a section. Belts and plates are chosen and sold there.
class MailRewardHeaderRowData : public MultiViewScrollerData {
public:
    ENUM_IN_CLASS(HeaderType, Rune = 0, Belt, OtherRewards)

    std::string GetPrefabName() const override;
    int selectedCount() const;

    std::string title;
    bool isSelectedAll = false;
    HeaderType headerType = HeaderType::OtherRewards;
    List<Ptr<MailRewardTileCell>> cells;
};

class MailRewardTileCell : public MailBaseCell {
public:
    std::string GetPrefabName() const override { return "fe_mail_reward_tile_r34"; }

    Ptr<LKNotificationGeneralReward> notification;
    MailRewardHeaderRowData::HeaderType headerType = MailRewardHeaderRowData::HeaderType::OtherRewards;
};

// Belts or plates side by side.
class MailRewardRowData : public MultiViewScrollerData {
public:
    static constexpr size_t kCells = 4;
    std::string GetPrefabName() const override { return "fe_mail_reward_row_r54"; }

    MailRewardHeaderRowData::HeaderType headerType = MailRewardHeaderRowData::HeaderType::Rune;
    List<Ptr<MailRewardTileCell>> cells;
};

// A row for each cell. When some found no room: a section for plates, one for belts and one for all others.
List<Ptr<ScrollerDataBase>> ArrangeRewards(const List<Ptr<MailRewardTileCell>>& cells);
