/*
 * Instantiates the serialization format of MultiSelectedGachaBalls in this source.
 */
#include "protocol/common/Items.hpp"

#include "serialization/RecordFormat.hpp"

template struct Format<PinewickCommon::MultiSelectedGachaBalls>;
