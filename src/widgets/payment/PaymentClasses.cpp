#include "widgets/payment/PaymentClasses.h"

#include "foundation/archive/RuntimeClasses.h"

void registerPaymentClasses()
{
    // In the order of their numbers.
}
