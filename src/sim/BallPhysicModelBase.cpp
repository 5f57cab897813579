/*
 * Passes the host's physics table to the shared BallFactors instance.
 */
#include "sim/BallPhysicModelBase.hpp"

#include "sim/BallFactors.hpp"
#include "sim/FlightHost.hpp"

void BallPhysicModelBase::InitFactor() { TheBall().SetFactor(Host<FlightHost>().FactorModel()); }
