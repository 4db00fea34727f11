/*
 * Asks for one offer after another and writes their ids in a row, with "-" where there was none,
 * so that the order can be read as a word. The two kinds take turns, and each kind goes through
 * its own list: A, R, B, R, C, R, A.
 */
#include "services/offers/Offers.h"

#include <gtest/gtest.h>

#include "engine/platform/Preferences.h"

using namespace Corvale::Offers;

struct OffersTest : testing::Test {
    Ref<OffersSettings> settings;
    std::string notNow;  // offers that may not be shown

    void SetUp() override {
        Preferences::Open("");
        settings = Assets::Make<OffersSettings>("OffersForTest");
        settings->configs = {{"default", {OfferType::IAPOffer, OfferType::RewardOffer}, {"A", "B", "C"}, {"R"}}};
        Offers::Initialize(settings);
        Offers::SetCanShowPredicate([this](const std::string& id) { return notNow.find(id) == std::string::npos; });
    }
    // The predicate from `SetUp` points at this fixture and must not outlive it.
    void TearDown() override {
        Offers::SetCanShowPredicate([](const std::string&) { return true; });
    }
    static std::string Next(int count) {
        std::string offers, id;
        for (int i = 0; i < count; ++i) offers += Offers::TryGetNextOffer(id) ? id : "-";
        return offers;
    }
};

TEST_F(OffersTest, KindsTakeTurnsAndGoOnAfterARestart) {
    EXPECT_EQ(Next(3), "ARB");
    // A second `Initialize` stands for the restart. R and C follow, so the position was not lost.
    Offers::Initialize(settings);
    EXPECT_EQ(Next(4), "RCRA");
}

TEST_F(OffersTest, WhatMayNotBeShownIsPassedOver) {
    notNow = "AB";
    EXPECT_EQ(Next(3), "CRC");
    notNow = "ABC";
    // It is the turn of the first kind, but A, B and C are all barred.
    EXPECT_EQ(Next(2), "R-") << "no offer, and the round goes on";
    notNow = "";
    EXPECT_EQ(Next(2), "RA") << "asking in vain went once round";
}
