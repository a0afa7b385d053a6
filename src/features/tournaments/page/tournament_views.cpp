#include "features/tournaments/page/tournament_views.h"

namespace features {

FIELDS_OF(TournamentPageView, listTabs, listContent, detailRoot, noSelection, listEmptyText, noSelectionText,
          upcomingButton, closeButton, heroFill, heroBorder, emblemRing, panelBorder, emblemRays, themedTitles,
          emblemSpin, factsRow, ctaDone, emblemGroup, statusChip, kickerText, nameText, timerLabel, timerValue,
          ctaMain, ctaSecondary, ctaOff, subLink, ctaMainLabel, ctaSecondaryLabel, ctaOffLabel, ctaDoneLabel,
          subLinkLabel, highlightBox, heroRect, stripRect, detailTabsRect, panelRect, highlightBorder, highlightGlow,
          highlightIcon, highlightKicker, highlightName, highlightText, highlightExtraHeight, leastBracketScale,
          stripFill, stripBorder, stripIcon, stripText, detailTabs, livePips, bracketPane, standingsPane, livePane,
          overviewPane, playersPane, resultsPane, bracketContent, standingsContent, roundContent, liveContent,
          rewardsContent, formatContent, playersContent, roundTitle, liveNote, rewardsLegend, tiebreakTitle,
          tiebreakText, rulesNote, playersNote, podiumRow, myResultBox, myRewardsRow, restContent, myPlaceText,
          myOfText, myRecordText, restTitle, cardTemplate, factTemplate, infoLineTemplate, rewardRowTemplate,
          rewardItemTemplate, cosmeticTemplate, sectionTitleTemplate, roundsTemplate, podiumCurrenciesTemplate,
          podiumObjectsTemplate, bracketColumnTemplate, matchTemplate, tableRowTemplate, liveCardTemplate,
          playerRowTemplate, resultRowTemplate, podiumTemplate)

}  // namespace features
