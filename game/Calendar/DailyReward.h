#pragma once
#include "game/Rewards/Reward.h"
#include "game/Tables/TableValues.h"

namespace DailyRewards {

enum class DailyRewardType { None, Hearts, Tickets, WardrobeItem, Pet, Badges };
DESCRIBE_ENUM(DailyRewardType, None, Hearts, Tickets, WardrobeItem, Pet, Badges)

/// The gift of one day.
class DailyReward : public Asset {
public:
    virtual DailyRewardType Type() const { return DailyRewardType::None; }
    virtual void ClaimReward() = 0;
    /// The text on its card: a number or a name.
    virtual std::string Title() const = 0;
};

/// A gift that is a number of something, such as tickets.
class CountedReward : public DailyReward {
public:
    std::string Title() const override { return std::to_string(countData->val); }

    Ref<StringIntData> countData;
    FIELDS(countData)
    void Check(ContentCheck& check) const override {
        check.Needs(countData, "countData");
        if (countData) check.AtLeast(countData->val, 1, "countData");
    }
};

class TicketsReward final : public CountedReward {
public:
    DailyRewardType Type() const override { return DailyRewardType::Tickets; }
    void ClaimReward() override;

private:
    void Landed();
};

class BadgesReward final : public CountedReward {
public:
    DailyRewardType Type() const override { return DailyRewardType::Badges; }
    void ClaimReward() override;

private:
    void Landed();
};

class HeartsReward final : public CountedReward {
public:
    DailyRewardType Type() const override { return DailyRewardType::Hearts; }
    void ClaimReward() override;
};

class WardrobeItemReward final : public DailyReward {
public:
    DailyRewardType Type() const override { return DailyRewardType::WardrobeItem; }
    void ClaimReward() override;
    std::string Title() const override;

    std::string item;                                                                    // id in the wardrobe table
    Module::General::SerializableDictionary<WardrobeItemType, std::string> itemLocKeys;  // terms: "For the neck"
    FIELDS(item, itemLocKeys)
};

class PetItemReward final : public DailyReward {
public:
    DailyRewardType Type() const override { return DailyRewardType::Pet; }
    void ClaimReward() override;
    std::string Title() const override;

    Ref<PetReward> pet;
    bool IsRewardPet = true;  // the pet keeps its own name, also after the last level of the road
    FIELDS(pet, IsRewardPet)
    void Check(ContentCheck& check) const override { check.Needs(pet, "pet"); }
};

}  // namespace DailyRewards
