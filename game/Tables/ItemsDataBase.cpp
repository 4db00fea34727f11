#include "game/Tables/ItemsDataBase.h"

namespace Lumenfold::Database {

int ItemRowParser::Price() const {
    const CSVReader::Cell& soft = GetValue(Column::PriceSoft);
    const CSVReader::Cell& hard = GetValue(Column::PriceHard);
    for (const CSVReader::Cell* cell : {&soft, &hard})
        if (const int* price = std::get_if<int>(cell)) return *price;
    if (IsLockedOnStart())
        MyDebug::LogError(Format("{0}: Something wrong with {1} or {2} prices: \"{3}\", \"{4}\"", Id(), "PriceSoft",
                                 "PriceHard", CSVReader::TextOf(soft), CSVReader::TextOf(hard)));
    return 0;
}

}  // namespace Lumenfold::Database
