#include "general/ExampleData.h"

namespace Module::General {

REGISTER(Module::General::Example)

ExampleRecord::ExampleRecord() {
    if (Preferences::Has("Health")) health = Preferences::GetInt("Health");
    if (Preferences::Has("Name")) name = Preferences::GetString("Name");
}

}  // namespace Module::General
