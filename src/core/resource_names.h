// The file of every resource id, 0 to 517.
#pragma once

inline constexpr const char* kResourceNames[] = {
    // 0
    "start.none", "InviteMainLayer.csb", "InviteReward.csb", "LoadingLayer.csb", "get_bg.png",
    "num_goods.png", "TipsConfirmCancle.csb", "TipsConfirmCha.csb", "TipsConfirm.csb", "TipsUpdateCancle.csb",
    // 10
    "tips_neikuang.png", "tips_waikuang.png", "poker_back.png", "00000.png", "10000.png", "20000.png",
    "30000.png", "40000.png", "50000.png", "60000.png",
    // 20
    "70000.png", "80000.png", "dz_btn_label_detail.png", "dz_btn_label_lock_on.png",
    "dz_btn_label_wager1.png", "dz_btn_label_wager2.png", "dz_btn_label_wager3.png",
    "dz_btn_label_wager4.png", "dz_btn_label_get_up.png", "dz_btn_label_pass.png",
    // 30
    "dz_BankerAllLose.png", "dz_BankerAllWin.png", "dz_bet_label.png", "dz_btn_bg_red.png",
    "dz_btn_bg_yellow.png", "dz_btn_card_type.png", "dz_btn_charge.png", "dz_btn_help.png",
    "dz_btn_label_continue.png", "dz_btn_label_switch_desk.png",
    // 40
    "dz_btn_menu_close.png", "dz_btn_menu_open.png", "dz_btn_music_0.png", "dz_btn_music_1.png",
    "dz_btn_quit_game.png", "dz_chat_0.png", "dz_chat_1.png", "dz_clock_bg_gray.png", "dz_clock_bg.png",
    "dz_ready_icon.png",
    // 50
    "dz_desk_bg.jpg", "DeZhouCardType.csb", "DeZhouNoOpreationTips.csb", "DeZhouQuitTips.csb",
    "DeZhouResult.csb", "DeZhouRule.csb", "DeZhouSystemError.csb", "DeZhouChatListPop.csb",
    "DeZhouOnlyOneUser.csb", "dz_icon_user.png",
    // 60
    "dz_info_bg.png", "dz_look_on.png", "dz_prompt_Small.png", "dz_start.png", "dz_stop.png", "wager_0.png",
    "wager_1.png", "wager_2.png", "wager_3.png", "wager_4.png",
    // 70
    "wager_5.png", "wager_6.png", "wager_7.png", "wager_8.png", "dz_wager_bg.png", "dz_wager.png",
    "dz_card_type_small.png", "dz_chat_poptips.png", "dz_userinfo_bg.png", "ExtendGamePop.csb",
    // 80
    "PopMiniGame.csb", "CompeteEndPrix.csb", "CompeteEnd.csb", "CompeteSettlement.csb",
    "comp_bullet_icon.png", "comp_prix_title.png", "comp_quick_title.png", "comp_score_icon.png",
    "FishAlternateNor.csb", "FishAlternateMatch.csb",
    // 90
    "FishAlternateDragonNest.csb", "FishAlternateSeaMap.csb", "FishAlternatePk.csb", "FishAlternatePoker.csb",
    "fishboss_leave.png", "goods_003.png", "goods_004.png", "goods_005.png", "goods_016.png", "goods_020.png",
    // 100
    "goods_021.png", "LevelUpGetGoods.csb", "l_btn_strengthen.png", "PopCompStart.csb", "PopTaskResult.csb",
    "PopTaskStart_comp.csb", "PopTaskStart.csb", "PopUnlockPao.csb", "score_rank_item_bg.png",
    "score_rank_item_mybg.png",
    // 110
    "SwichCannon.csb", "task_reward_bg_1.png", "task_reward_bg_2.png", "task_reward_score_fail.png",
    "task_reward_score_suc.png", "tips_leader_handle.png", "tips_roleshow_bill_ios.png",
    "tips_roleshow_bill.png", "tip_trangle_frame.png", "wait_player.png",
    // 120
    "shot_net.png", "FishLogin.csb", "FishLogin_thirdparty.csb", "NicknameLogin.csb", "SwitchAccout.csb",
    "effect_water_0.png", "FishBg_1.csb", "fm_btn_word_anto_n.png", "fm_btn_word_anto_s.png",
    "fm_multiple_btn_bg.png",
    // 130
    "fm_multiple_btn_bg_select.png", "fm_wager_btn_bg.png", "fm_wager_btn_bg_select.png",
    "FruitMachineExit.csb", "FruitMachineHelpInfo.csb", "FruitMachineLayer.csb", "image_board.png",
    "PopCompSelect.csb", "ExchangeCode.csb", "GameMain.csb",
    // 140
    "GameMainMid.csb", "GameMainMid1.csb", "MainUIBg.jpg", "paoleveluptip.csb", "InviteShare.csb",
    "InviteShare_weixin.csb", "InviteRewardItem.csb", "bg_select_nor.png", "MailPop.csb", "MailShow.csb",
    // 150
    "MailCon.csb", "MailConExtend.csb", "brnn_word_cardtime.png", "brnn_word_lose.png",
    "brnn_word_paytime.png", "brnn_word_result.png", "brnn_word_wait.png", "brnn_word_win.png",
    "NiuNiuCardType.csb", "NiuNiuCurResult.csb",
    // 160
    "NiuNiuExit.csb", "NiuNiuLastResult.csb", "NiuNiuMain.csb", "NiuNiuRule.csb", "niuniu_music_0.png",
    "niuniu_music_1.png", "nn_money_flag.png", "nn_money_icon_more.png", "nn_sudoku_bg_3.png",
    "weak_net_icon.png",
    // 170
    "bankrupt_ico.png", "comp_cannon_levelup.png", "display_dot.png", "display_fish_aimat.png", "mulitbg.png",
    "nine_tsk0.png", "channel_bg.png", "paoself_autoshoot.png", "paoself_changegun.png", "paoself_info.png",
    // 180
    "paosel_liaotian.png", "pao_bg.png", "pao_flag_add.png", "pao_flag_mul.png", "num_pao_level.png",
    "rage_effect3.png", "unlock_lock.png", "num_value.png", "awardfish_card_bg.png",
    "awardfish_card_light.png",
    // 190
    "awardfish_card.png", "awardfish_normal.png", "awardfish_select.png", "btn_grey_bg.png",
    "btn_yellow_bg.png", "num_paoup_googs.png", "PopAwardExit.csb", "PopAward.csb", "PopCard.csb",
    "word_awardfish_btn_c.png",
    // 200
    "word_awardfish_btn_f.png", "word_awardfish_btn_grey.png", "word_awardfish_tips1.png",
    "word_awardfish_tips2.png", "word_awardfish_tips3.png", "word_pop_award_exit_fish.png",
    "word_pop_award_exit_pool.png", "buy_tips.png", "ChangePassword.csb", "CreateAccout.csb",
    // 210
    "ChangeNick.csb", "GivePassword.csb", "PopBag.csb", "PropBuy.csb", "PropConfirmGive.csb",
    "PropConfirmSale.csb", "PropGift.csb", "PropInfo.csb", "PropSend.csb", "num_prop.png",
    // 220
    "title_change_nickname.png", "using_tips.png", "word_buy.png", "word_decompose.png", "word_put.png",
    "word_unuse.png", "BindPhone.csb", "bind_phone_title.png", "unbind_phone_title.png", "PopChat.csb",
    // 230
    "ExchangeFee.csb", "PopFishdict.csb", "fsmelt_gou_bg.png", "fsmelt_gou.png", "LotteryResult.csb",
    "PopLotteryVip.csb", "PopLotteryBill.csb", "fsmelt_6_00.png", "fsmelt_6_01.png", "MeltCannon.csb",
    // 240
    "MeltFail.csb", "MeltMax.csb", "MeltSuccess.csb", "MonthPrivatePop.csb", "word_com_buy.png",
    "num_champion_reward.png", "CompeteFamous.csb", "CompeteGrandPrix.csb", "CompeteLastRank.csb",
    "CompeteFastMatch.csb",
    // 250
    "CompeteRule.csb", "CompeteWait.csb", "CompeteReward.csb", "PopSelectRoom.csb", "SHZRuleLayer.csb",
    "SHZTipsConfirmCancle.csb", "SHZTipsConfirm.csb", "icon_bg.png", "SetPop.csb", "big_diamond_mark.png",
    // 260
    "big_gold_mark.png", "normal_diamond_mark.png", "normal_gold_mark.png", "ShopDiamondItem.csb",
    "ShopGiftItem.csb", "ShopGoldItem.csb", "ShopPop.csb", "shop_diamond_title.png", "shop_gold_title.png",
    "shop_item_bg.png",
    // 270
    "small_diamond_mark.png", "small_gold_mark.png", "num_compete_reward.png", "num_paoup.png",
    "sh_bkd_font.png", "sh_pkd_num.png", "bonus_flag.png", "bonus_game_bg.png", "LoadingExtend.csb",
    "LoadingDragon.csb",
    // 280
    "main_bg.png", "SHZMainLayer.csb", "sh_btn_quick_score.png", "sh_btn_score.png", "sh_btn_start.png",
    "sh_btn_stop2.png", "sh_btn_stop.png", "extend_shz_logo.png", "VipInfoPop.csb", "HappySixLayer.csb",
    // 290
    "WebViewPop.csb", "extend_shz_logo.png", "extend_niuniu_logo.png", "extend_sgj_logo.png",
    "extend_dezhou_logo.png", "extend_doudizhu_logo.png", "extend_saigou_logo.png",
    "extend_sixcards_logo.png", "ddz_bomb.png", "ddz_img_3with1.png",
    // 300
    "ddz_img_3with2.png", "ddz_img_4with2.png", "ddz_img_comm_star.png", "ddz_img_flower.png",
    "ddz_img_pair.png", "ddz_img_plane_fire.png", "ddz_img_plane.png", "ddz_img_plane_text.png",
    "ddz_img_plane_wings_text.png", "ddz_img_progression.png",
    // 310
    "ddz_img_rocket_fire.png", "ddz_img_rocket.png", "ddz_img_spring.png", "ddz_card_bg.png",
    "ddz_card_frame.png", "ddz_card_landlord_mark.png", "ddz_card_select.png", "ddz_card_type_heart.png",
    "ddz_card_type_huaJ.png", "ddz_card_type_huaK.png",
    // 320
    "ddz_card_type_huaQ.png", "ddz_card_type_plum.png", "ddz_card_type_spade.png", "ddz_card_type_square.png",
    "ddz_card_type_start.png", "ddz_card_value_A.png", "ddz_card_value_2.png", "ddz_card_value_3.png",
    "ddz_card_value_4.png", "ddz_card_value_5.png",
    // 330
    "ddz_card_value_6.png", "ddz_card_value_7.png", "ddz_card_value_8.png", "ddz_card_value_9.png",
    "ddz_card_value_10.png", "ddz_card_value_J.png", "ddz_card_value_Q.png", "ddz_card_value_K.png",
    "ddz_card_value_king.png", "ddz_add_btn.png",
    // 340
    "ddz_auto_btn1.png", "ddz_auto_pnotice1.png", "ddz_basenum.png", "ddz_base_label.png", "ddz_beijing.png",
    "ddz_btn_charge.png", "ddz_card_num_bg.png", "ddz_comm_role_0_1.png", "ddz_comm_role_1_1.png",
    "ddz_del_btn.png",
    // 350
    "ddz_gold_icon.png", "ddz_gold_label_bg.png", "ddz_jingyin.png", "ddz_jipaiqianniu.png", "ddz_laba.png",
    "ddz_num_bg.png", "ddz_paizhuo.png", "ddz_remindcard_bg.png", "ddz_select_bg.png",
    "ddz_startgame_btn.png",
    // 360
    "ddz_text_bg.png", "ddz_top_bg.png", "ddz_tuichu.png", "ddz_tuoguan.png", "ddz_addscore.png",
    "ddz_base_zi.png", "ddz_bomb_zi.png", "ddz_btn_bg_blue.png", "ddz_btn_bg_green1.png",
    "ddz_btn_bg_yellow1.png",
    // 370
    "ddz_btn_label_call1.png", "ddz_btn_label_nocall1.png", "ddz_btn_label_notout1.png",
    "ddz_card_back_bg.png", "ddz_clock_bg.png", "ddz_clock_num.png", "ddz_card_num.png", "ddz_delscore.png",
    "ddz_dizhu_zi.png", "ddz_gameendcancel_btn.png",
    // 380
    "ddz_grab_zi.png", "ddz_light_mul.png", "ddz_not_follow.png", "ddz_play_notice_call.png",
    "ddz_play_notice_gard.png", "ddz_play_notice_nocall.png", "ddz_play_notice_nogard.png",
    "ddz_play_notice_noout.png", "ddz_recarddeal.png", "ddz_rocket_zi.png",
    // 390
    "ddz_shuffle_card_effect.png", "ddz_special_zhong_kuang.png", "ddz_spring_zi.png",
    "ddz_texiaogameend_bg.png", "ddz_title_fail.png", "ddz_title_success_bg.png",
    "ddz_title_success_light.png", "ddz_title_success_word.png", "ddz_total_zi.png",
    "ddz_wait_landlord_light.png",
    // 400
    "ddz_wait_next_call.png", "ddz_wait_next_gard.png", "ddz_wait_pre_call.png", "ddz_wait_pre_gard.png",
    "ddz_btn_label_prompt1.png", "ddz_btn_label_out1.png", "ddz_btn_label_grab1.png",
    "ddz_btn_label_nograb1.png", "ddz_btn_game_rule.png", "ddz_alarm_0.png",
    // 410
    "ddz_alarm_1.png", "DoudizhuRulePop.csb", "DragonNestHall.csb", "DragonNestLevelUp.csb",
    "DragonNestNextLv.csb", "DragonNestBox.csb", "DragonNestOpenBox.csb", "DragonNestAotoOpenBox.csb",
    "DragonNestHelp.csb", "DragonNestRank.csb",
    // 420
    "DragonNestRslt.csb", "DragonNextWave.csb", "DragonNestGuide.csb", "dn_hpbg.png", "dn_hp.png",
    "dn_btn_cannon_sub.png", "dn_btn_cannon_add.png", "dn_btn_chat.png", "dn_btn_auto_s.png",
    "dn_cannon_numbg.png",
    // 430
    "num_shop.png", "cannon_12.png", "cannon_12_stone.png", "cannonbase_2.png", "cannonbase_2_stone.png",
    "fish_skill.png", "LoginNotice.csb", "InputPhoneNo.csb", "img_change_btn_0.png", "img_change_btn_1.png",
    // 440
    "img_start_btn_0.png", "img_start_btn_1.png", "img_noadd_btn_0.png", "img_noadd_btn_1.png",
    "img_card_buy.png", "img_getpoint_btn_0.png", "img_getpoint_btn_1.png", "img_card_no_add.png",
    "img_card_add.png", "img_bibei_btn.png",
    // 450
    "img_card_14.png", "img_card_gold.png", "img_card_white.png", "img_set_btn_0.png", "img_set_btn_1.png",
    "PopAppStorePJ.csb", "PopCertification.csb", "PopGuildJoin.csb", "PopGuildCreate.csb", "PopGuildHall.csb",
    // 460
    "PopGuildMgrMem.csb", "PopGuildDeclaration.csb", "PopGuildMgr.csb", "PopGuildRoms.csb",
    "PopGuildCreateRoom.csb", "PopGuildInfo.csb", "PopNewGuide.csb", "PopDayLiveness.csb",
    "ActivityFrame.csb", "PopMonthSign.csb",
    // 470
    "PopHallRank.csb", "PopHallRankFamous.csb", "FamousLMSave.csb", "FamousLMSearch.csb", "GuildMainHall.csb",
    "GuildMgr.csb", "GuildMgrMem.csb", "GuildMgrCheck.csb", "GuildMgrUpGrade.csb", "GuildRedPact.csb",
    // 480
    "GuildRedPactRecord.csb", "GuildRedPactDetail.csb", "GuildRedPactCnt.csb", "GuildActiveDesc.csb",
    "PopSeaMap.csb", "JuBaoPen.csb", "ClownBossComing.csb", "ClownGold.csb", "ClownRewardDesc.csb",
    "ClownRewardDetail.csb",
    // 490
    "PopClownRank.csb", "ModifyNickName.csb", "ModifyGuName.csb", "GuildApplySet.csb", "PopLotterDisk.csb",
    "SendPropLimit.csb", "ModifyHeadIcon.csb", "GoldDiamdHall.csb", "PopGDHPkSign.csb", "PopGDHPkEndWin.csb",
    // 500
    "PopGDHPkEndLose.csb", "PopGDHExc.csb", "PopGDHPkUI.csb", "PopGDHDesc.csb", "PopGDHCreate.csb",
    "PopGDHDetail.csb", "PopGDHSearch.csb", "PopGDHBulletZero.csb", "PopGDHPokerWait.csb",
    "PopGDHPokerResult.csb",
    // 510
    "PopGDHPokerMatching.csb", "PopGDHPokerCreating.csb", "PopGDHDetailPoker.csb", "PopStartGuide.csb",
    "PopStartGuideIos.csb", "PopNew7Joy.csb", "default.png", "default.csb"};

inline constexpr int kDefaultPicture = 516;
inline constexpr int kDefaultLayout = 517;
