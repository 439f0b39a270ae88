#include "store/market/StoreBusinessType.h"

const QStringList &StoreBusinessType::labels()
{
    static const QStringList all{
        // clang-format off
        " 제조/생산  ", " 건설/토목  ", " 도매/무역  ", " 소매/쇼핑  ", " 유통/운송  ", " IT/인터넷  ",
        " 인쇄/출판  ", " 교육/학습  ", " 음식/숙박  ", " 금융/보험  ", " 부동산/임대  ", " 방송/미디어  ",
        " 보건/사회복지  ", " 공공행정/민원  ", " 협회/단체  ", " 스포츠/레저  ", " 문화/공연  ", " 기타서비스  ",
        // clang-format on
    };
    return all;
}
