#include "model/configs/match/throw_tuning.h"

using namespace Shared::Messages::Configs;

RECORDS((GameParametersConfig, BaseConfig), (FloatPair), (StatConversionConfig, BaseConfig),
        (FamePointsConfig, BaseConfig))
