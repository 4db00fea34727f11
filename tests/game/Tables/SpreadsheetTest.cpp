#include <gtest/gtest.h>

#include "game/Tables/ItemsDataBase.h"
#include "game/Tables/TableValues.h"
#include "tests/PlayWorld.h"

using Lumenfold::Database::ItemColumn;
using Lumenfold::Database::ItemRowParser;

TEST(CSVReader, TellsCellsLinesAndKindsOfValuesApart) {
    struct Row {
        const char* name;
        const char* text;
        int line;
        std::vector<CSVReader::Row> rows;
    };
    const Row rows[] = {
        {"numbers", "a,b\n1,2.5", 0, {{{"a", 1}, {"b", 2.5f}}}},
        {"a comma in quotes", "\"a\",b\r\n\"x,y\",\"$1,99\"\r\n", 0, {{{"a", "x,y"}, {"b", "$1,99"}}}},
        {"too few and too many cells", "a,b\n1\n\n1,2,3", 0, {{{"a", 1}, {"b", {}}}, {{"a", 1}, {"b", 2}}}},
        {"a title above the header", "Prices\na\n7", 1, {{{"a", 7}}}},
        {"words that look like numbers", "a,b\ninf,1-2", 0, {{{"a", "inf"}, {"b", "1-2"}}}},
        {"a header without rows", "a,b\n", 0, {}},
        {"one line", "a,b", 0, {}},
    };
    for (const Row& row : rows) EXPECT_EQ(CSVReader::Read(row.text, row.line), row.rows) << row.name;
}

TEST(ItemRowParser, ReadsPricesAsDesignersWriteThem) {
    struct Row {
        const char* soft;
        const char* hard;
        const char* locked;
        int price;
        const char* logged;
    };
    const Row rows[] = {
        {"0", "5", "true", 0, nullptr},
        {"", "5", "true", 5, nullptr},
        {"", "", "false", 0, nullptr},
        {"x", "", "TRUE", 0, "hat: Something wrong with PriceSoft or PriceHard prices: \"x\", \"\""},
        {"", "", "maybe", 0, "Cell \"IsLockedOnStart\" with value \"maybe\" is not bool!"},
    };
    for (const Row& row : rows) {
        PlayWorld world;
        const std::string text =
            std::string("id,soft,hard,locked,real\nhat,") + row.soft + "," + row.hard + "," + row.locked + ",\"$1,99\"";
        const ItemRowParser item({{"Id", "id"},
                                  {"PriceSoft", "soft"},
                                  {"PriceHard", "hard"},
                                  {"IsLockedOnStart", "locked"},
                                  {"PriceReal", "real"}},
                                 CSVReader::Read(text).front());
        EXPECT_EQ(item.Price(), row.price) << text;
        EXPECT_FLOAT_EQ(item.PriceReal(), 1.99f);
        EXPECT_TRUE(!row.logged || world.Logged(row.logged)) << row.logged;
        EXPECT_THROW(item.Shop(), std::out_of_range) << "a column that the spreadsheet lacks";
    }
}

namespace {
class Scale final : public Component, public IParametersReader<int> {
public:
    void SetData(const std::string&, const std::string&, const std::string& valKey, const std::string&,
                 int val) override {
        if (valKey == "weight") weight = val;
    }
    int weight = 0;
};
}  // namespace

REGISTER(Scale)

TEST(StringIntData, HandsItsValueToWhoeverReadsIt) {
    PlayWorld world(R"({"entities": [{"name": "Scale", "components": [{"type": "Scale"}]}]})");
    const Ref<StringIntData> row = Assets::Make<StringIntData>("try_weight");
    row->valKey = "weight";
    row->val = 7;
    for (const Ref<Object>& reader : {Ref<Object>(world.Find("Scale")), Ref<Object>(world.Find<Scale>("Scale"))}) {
        world.Find<Scale>("Scale")->weight = 0;
        row->parametersReader = reader;
        row->SetupTemplate();
        EXPECT_EQ(world.Find<Scale>("Scale")->weight, 7);
    }
    Assets::Forget();
}
