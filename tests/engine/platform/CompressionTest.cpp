/*
 * Checks that texts survive deflate and Base64 in both directions and that damaged input yields no
 * result instead of a wrong one.
 */
#include "engine/platform/Compression.h"

#include <gtest/gtest.h>

using namespace engine;

TEST(Compression, TextsComeBackThroughBothSteps) {
    for (const std::string& text :
         {std::string(), std::string("10"), std::string("\0\xff\x01", 3), std::string(100000, 'a')})
        EXPECT_EQ(Inflate(*Base64Decode(Base64Encode(Deflate(text)))), text);
    // The three lengths cover the padding: 3 bytes need none, 2 need one sign and 1 needs two.
    EXPECT_EQ(Base64Encode("cat"), "Y2F0");
    EXPECT_EQ(Base64Encode("ca"), "Y2E=");
    EXPECT_EQ(Base64Encode("c"), "Yw==");
}

TEST(Compression, DamagedTextIsRefused) {
    for (const char* text : {"Y2F", "Y=F0", "Y2F0=", "Y2F*", "===="}) EXPECT_FALSE(Base64Decode(text)) << text;
    EXPECT_FALSE(Inflate("certainly no stream"));
    EXPECT_FALSE(Inflate(Deflate("cut off in the middle, as it happens").substr(0, 12)));
    EXPECT_FALSE(Inflate(Deflate(std::string(1 << 20, 'a')), 1000)) << "a small text must not fill the memory";
}
