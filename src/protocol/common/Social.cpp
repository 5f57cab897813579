#include "protocol/common/Social.hpp"

#include "serialization/RecordFormat.hpp"

// Alerts of the community server carry these two encoded.
template struct Format<PinewickCommon::SocialCongratulation>;
template struct Format<PinewickCommon::UserSocialDetail>;
