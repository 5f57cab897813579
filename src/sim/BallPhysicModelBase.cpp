#include "sim/BallPhysicModelBase.hpp"

#include "sim/BallFactors.hpp"
#include "sim/FlightHost.hpp"

void BallPhysicModelBase::InitFactor() { BallFactors::Instance().SetFactor(Host<FlightHost>().FactorModel()); }
