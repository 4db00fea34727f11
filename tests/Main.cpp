#include <gtest/gtest.h>
#include <stdlib.h>

#include "engine/core/Clock.h"
#include "engine/platform/Translations.h"
#include "engine/platform/Web.h"

/// Every test begins on the same evening and with a network, whatever the machine has and an earlier test has left.
struct SameStart final : testing::EmptyTestEventListener {
    void OnTestStart(const testing::TestInfo&) override {
        engine::Time::Reset();
        engine::Calendar::Set(engine::DateTime::Of(2026, 12, 24, 18));
        engine::Calendar::SetUtcOffset({});
        engine::Web::PretendReachable(true);
    }
};

int main(int argc, char** argv) {
    setenv("LANG", "C", 1);  // the tests read English
    engine::Translations::Load();
    testing::InitGoogleTest(&argc, argv);
    testing::UnitTest::GetInstance()->listeners().Append(new SameStart);
    return RUN_ALL_TESTS();
}
