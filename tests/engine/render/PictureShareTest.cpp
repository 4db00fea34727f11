#include "engine/render/PictureShare.h"

#include <gtest/gtest.h>

namespace engine {
namespace {

/// The share after half a minute, on a graphics card that needs so many milliseconds for a whole picture.
float ShareAfter(PictureShare& share, float wholeMilliseconds) {
    for (int i = 0; i < 1800; ++i) share.Add(wholeMilliseconds * share.Get() * share.Get());
    return share.Get();
}

TEST(PictureShare, GivesAWeakCardFewerPixelsAndAStrongOneAll) {
    struct Row {
        const char* name;
        float milliseconds, share;
    };
    const Row rows[] = {
        {"strong", 4, 1},
        {"just strong enough", 12.9f, 1},
        {"a little too weak", 15, 0.875f},
        {"a large screen on a weak card", 40, 0.5f},
        {"hopeless", 400, 0.5f},
    };
    for (const Row& row : rows) {
        SCOPED_TRACE(row.name);
        PictureShare share;
        EXPECT_EQ(ShareAfter(share, row.milliseconds), row.share);
    }
}

TEST(PictureShare, ForgivesHitches) {
    PictureShare share;
    for (int i = 0; i < 600; ++i) share.Add(i % 30 == 7 ? 8 : 100);
    EXPECT_EQ(share.Get(), 1);
}

TEST(PictureShare, ComesBackWithoutSwinging) {
    PictureShare share;
    EXPECT_LT(ShareAfter(share, 30), 0.7f);
    EXPECT_EQ(ShareAfter(share, 8), 1);
    // When the best share lies between two steps, it must settle on one of them and not go to and fro.
    ShareAfter(share, 16);
    const float settled = share.Get();
    for (int i = 0; i < 1800; ++i) {
        share.Add(16 * share.Get() * share.Get());
        ASSERT_EQ(share.Get(), settled);
    }
}

}  // namespace
}  // namespace engine
