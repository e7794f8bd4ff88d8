/*
 * Feeds the parsers JSON and CBOR nested up to a million levels, and an object with a repeated
 * name. Depth beyond 200 must end in an exception, or in null from foreignJsonOrNull.
 */
#include "engine/base/foreign_json.h"

#include <gtest/gtest.h>

#include <string>

using namespace engine;

namespace {

TEST(ForeignJsonTest, WhatWouldUseUpTheStackIsRefused) {
    const auto nested = [](std::size_t levels) { return std::string(levels, '[') + std::string(levels, ']'); };
    EXPECT_EQ(parseForeignJson(nested(200)).dump(), nested(200));
    EXPECT_THROW(parseForeignJson(nested(201)), std::runtime_error);
    EXPECT_THROW(parseForeignJson(std::string(1'000'000, '[')), std::runtime_error);
    // The CBOR head of an array with one element, so each byte opens another level.
    const std::string listOfOne = "\x81";
    std::string lists;
    for (int i = 0; i < 1'000'000; ++i) lists += listOfOne;
    EXPECT_THROW(parseForeignCbor(lists), std::runtime_error);
    EXPECT_TRUE(foreignJsonOrNull(nested(201)).is_null());
}

TEST(ForeignJsonTest, TheLastOfTwoMembersOfOneNameCounts) {
    EXPECT_EQ(parseForeignJson(R"({"amount": 1, "token": "a", "amount": 2})").dump(), R"({"amount":2,"token":"a"})");
}

}  // namespace
