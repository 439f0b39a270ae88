#include "store/market/StoreJob.h"

const QStringList &StoreJob::labels()
{
    static const QStringList all{
        // clang-format off
        "기획/전략  ", "인사/총무  ", "재경/급여  ", "영업/매장  ", "수출입/무역  ", "구매/조달  ",
        "자재/창고  ", "물류/유통  ", "마케팅/홍보  ", "생산/공정  ", "품질관리  ", "R&D/기술  ",
        "AS/CRM  ", "교육/훈련  ", "행정/민원  ", "기타직무  ",
        // clang-format on
    };
    return all;
}
