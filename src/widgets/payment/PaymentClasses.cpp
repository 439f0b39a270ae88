#include "widgets/payment/PaymentClasses.h"

#include "engine/widget/RecordClasses.h"
#include "foundation/archive/RuntimeClasses.h"
#include "widgets/payment/IamportAtom.h"
#include "widgets/payment/InAppBillingAtom.h"
#include "widgets/payment/KakaoPayAtom.h"
#include "widgets/payment/PGAtom.h"
#include "widgets/payment/PaymentAttribs.h"
#include "widgets/payment/SoftBankAtom.h"

void registerPaymentClasses()
{
    // In the order of their numbers.
    RuntimeClasses::add<PGAtom>(401);
    RecordClasses::add<PGAttrib>(402);
    RuntimeClasses::add<InAppBillingAtom>(625);
    RecordClasses::add<InAppBillingAttrib>(626);
    RuntimeClasses::add<KakaoPayAtom>(627);
    RecordClasses::add<KakaoPayAttrib>(628);
    RuntimeClasses::add<SoftBankAtom>(656);
    RecordClasses::add<SoftBankAtrrib>(657);
    RuntimeClasses::add<IamportAtom>(716);
    RecordClasses::add<IamportAtomAttrib>(717);
}
