/*
 * Instantiates the serializers of the two vector records, which belong to no message family.
 */
#include "protocol/common/Vectors.hpp"

#include "serialization/RecordFormat.hpp"

template struct Format<PinewickCommon::ZRVector2>;
template struct Format<PinewickCommon::ZRVector3>;
