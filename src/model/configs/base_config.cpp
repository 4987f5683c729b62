#include "model/configs/base_config.h"

#include "engine/core/type_name.h"

namespace Shared::Messages::Configs {

std::string BaseConfig::ToString() const { return "[Type: " + TypeName(typeid(*this)) + "]"; }

}    // namespace Shared::Messages::Configs

using namespace Shared::Messages::Configs;

using OrderredText = OrderredValue<Text>;

RECORDS((BaseConfig), (OrderredText))
